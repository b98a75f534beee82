#include "utilities/keyboard.h"

#include <QGuiApplication>

int NS_Utilities::modifierState()
{
    return QGuiApplication::queryKeyboardModifiers() & (Qt::ShiftModifier | Qt::ControlModifier | Qt::AltModifier);
}
