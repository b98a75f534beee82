#pragma once

#include <QColor>
#include <QObject>
#include <QPointer>

#include "com/api.h"

class QValidator;
class QWidget;

namespace NS_Utilities {

class CCustomLineEdit;

// Lets people type a value into a widget that is none to type in: lays a line edit over it. Each edit
// ends once, with a proposed value or with aborted().
class KV_API CValueEdit : public QObject {
    Q_OBJECT

public:
    // Transparent at first: the widget's own colours.
    void setBackgroundColor(const QColor& color) { background = color; }
    void setForegroundColor(const QColor& color) { foreground = color; }

public slots:
    void abortInput();
    void acceptInput();

signals:
    void aborted();

protected:
    CValueEdit(QWidget* widget, const char* name);

    void openBox(const QString& text, int maxLength, const QValidator* validator);
    virtual void propose(const QString& text) = 0;

private:
    void closeBox();

    QColor background = Qt::transparent;
    QColor foreground = Qt::transparent;
    QPointer<CCustomLineEdit> box; // while it is open for this editor
};

} // namespace NS_Utilities
