#include "widgets/foundation/editor_window.h"

#include <QWidget>

#include "include/add_on.h"

void focusEditorWindow(QWidget* widget)
{
    while (widget && !qobject_cast<IEditorExtensions*>(widget))
        widget = widget->parentWidget();
    if (widget)
        widget->setFocus(Qt::OtherFocusReason);
}
