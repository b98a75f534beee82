#pragma once

#include <vector>

#include <QHash>
#include <QPointer>

#include "com/api.h"
#include "memapi/model_service_interface.h"

class NamedValues;
class TMemProxy;
struct EditorCore;

// Tells the pages of changes of the device model, and does what follows them: a new voice drops the undo steps of the
// old one, a mute ends the solo, an arpeggio type chooses its voice, and edits are marked.
class KV_API LeafUpdates {
public:
    explicit LeafUpdates(EditorCore& core);

    // Operations of the memory interface:
    void update(ModelSrv::ModelPart* block, int leaf);
    void refresh(ModelSrv::ModelPart* block);
    HRESULT addTypeChangeListener(void* key, QObject* receiver, const char* slot);
    HRESULT removeTypeChangeListener(void* key);

private:
    using Address = IMemAPI::TSingleBaseAddress;

    void announceTypeChange(const Address& address);
    void follow(const Address& address);
    void selectVoiceOfArpeggio(int part, int index);
    void markEdited(const Address& address, const TMemLeaf& changed, bool redirected);

    struct TypeChangeListener {
        QPointer<QObject> receiver;
        QByteArray slot;
    };

    EditorCore& m_core;
    NamedValues& m_memory;
    QHash<TMemProxy*, std::vector<TypeChangeListener>> m_typeChangeListeners; // by the proxy of the type widget
};
