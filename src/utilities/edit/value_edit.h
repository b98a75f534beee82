#pragma once

#include <QColor>
#include <QObject>
#include <QPointer>

#include "com/api.h"

class QValidator;
class QWidget;

namespace NS_Utilities {

class CCustomLineEdit;

// Lays a line edit over a widget, so that the user can type a value. Each edit ends with one signal: a proposed value,
// or aborted().
class KV_API CValueEdit : public QObject {
    Q_OBJECT

public:
    // Without a colour, the widget's own background shows.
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
    QPointer<CCustomLineEdit> box; // null while it isn't open for this editor
};

} // namespace NS_Utilities
