/*
 * Shows or hides several controls at once; none may be null.
 */
#pragma once

#include <initializer_list>

#include <QWidget>

inline void showIf(bool visible, std::initializer_list<QWidget*> controls)
{
    for (QWidget* control : controls)
        control->setVisible(visible);
}
