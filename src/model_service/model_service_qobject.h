#pragma once

#include <QObject>

#include "com/api.h"
#include "memapi/mem_proxy.h"

class ModelServiceMemory;

// The part of the application object that belongs to the memory interface, with signals to connect to by name.
class KV_API ModelServiceQObject : public QObject {
    Q_OBJECT

public:
    explicit ModelServiceQObject(ModelServiceMemory& memory) : m_memory(memory) {}

public slots:
    void toggleBlinkOnOffState();

signals:
    void showInformation(TMemProxy* proxy);
    void hideInformation(TMemProxy* proxy);

private:
    ModelServiceMemory& m_memory;
};
