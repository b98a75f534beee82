#pragma once

#include <functional>

#include <QWidget>

// The program's window. Until the editor stands in it, it shows the start-up picture.
class EditorWindow : public QWidget {
public:
    EditorWindow();

    void showAndPaint();                                    // returns when the window is painted
    void nameDocument(const QString& name, bool isUnsaved); // names it in the title

    std::function<void(QSize)> resized;
    std::function<bool()> mayClose; // false: the window stays open

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
};
