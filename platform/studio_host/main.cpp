/*
 * Shows an empty window of fixed size and returns the event loop's exit code.
 */
#include <QApplication>
#include <QMainWindow>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    QMainWindow window;
    window.setWindowTitle("CORDA-UNIT KV Editor");
    window.setFixedSize(1014, 679);
    window.show();
    return application.exec();
}
