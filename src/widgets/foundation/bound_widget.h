#pragma once

#include "widgets/foundation/double_buffered.h"
#include "widgets/foundation/parameter_value.h"

// A widget that shows and edits one value of the device. A class of its own derives like this and shows
// the value in process(), with the help of parameter_value.h:
//
//     class KV_API CLamp : public BoundWidget<QWidget> {
//         Q_OBJECT
//         KV_BOUND_WIDGET
//
// While the widget shows a value from the memory, a TMemSilentHelper keeps it from writing the value back.
template <class Widget> class KV_API BoundWidget : public DoubleBuffered<Widget>, public TMemProxy {
public:
    using DoubleBuffered<Widget>::DoubleBuffered;

    void connectMemAPI() override { watchValue(*this); }

protected:
    void enterEvent(QEnterEvent* event) override
    {
        DoubleBuffered<Widget>::enterEvent(event);
        showInformation();
    }

    void leaveEvent(QEvent* event) override
    {
        DoubleBuffered<Widget>::leaveEvent(event);
        hideInformation();
    }
};

// The declarations that all bound widgets share. Place them below Q_OBJECT.
#define KV_BOUND_WIDGET                                                                                                \
    Q_PROPERTY(QString namedAddress READ namedAddress WRITE setNamedAddress)                                           \
    Q_PROPERTY(bool undoEnable READ isUndoEnable WRITE setUndoEnable)                                                  \
    Q_PROPERTY(int numDefaultKind READ numDefaultKind WRITE setNumDefaultKind)                                         \
                                                                                                                       \
public:                                                                                                                \
    Q_SLOT void process(const Q_UINT8* data, int operation, Q_UINT32 extra) override;                                  \
                                                                                                                       \
private:
