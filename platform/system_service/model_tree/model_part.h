#pragma once

#include <iosfwd>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "com/api.h"
#include "system_service/memory_holder.h"

namespace ModelSrv {

class ModelRoot;

enum _ModelResult : unsigned {
    ModelResult_Success = 1,
    ModelResult_NotHandled = 15, // nothing there to act on
    ModelResult_Refused = 24,    // the value may not be stored
};

inline constexpr unsigned ModelPartIndex_All = 0xFFFFFFFF;

enum StringFormat : unsigned { StringFormat_Void, StringFormat_WithUnit };

// Stands behind every value in the text form of a model. Display texts hold blanks, but no line ends.
inline constexpr char delmtr[] = "\n";

// A node or a leaf of a model tree. A leaf holds one value or a set of them, each reached by its index;
// ModelPartIndex_All means the whole part.
//
// Every new value takes the same road: setToServer copies it, correctMemory may mend or refuse it,
// sendUpdate stores it, and update tells the updaters, all before setToServer returns. Updaters may
// set values themselves. Nothing here locks.
class KV_API ModelPart {
public:
    // Joins the parent as its last child. The parent may be null, and so may the name.
    ModelPart(ModelPart* parent, const char* name);
    ModelPart(const ModelPart&) = delete;
    ModelPart& operator=(const ModelPart&) = delete;
    virtual ~ModelPart();

    // What derived classes may override, and what the form here does.

    virtual unsigned getClass() const { return 0; } // 0 leaf, 1 node, 2 root
    // The root starts or stops; a node passes it on to its children.
    virtual _ModelResult init() { return ModelResult_Success; }
    virtual _ModelResult fin() { return ModelResult_Success; }
    // The place among the parent's children, from 0.
    virtual unsigned getId() const { return m_id; }
    // Replace the vector's contents; a leaf answers NotHandled.
    virtual _ModelResult getChildIds(std::vector<unsigned>& ids) const;
    virtual _ModelResult getChildNames(std::vector<std::string>& names) const;
    // Where the value lies and how many bytes it takes; null and 0 for an index that does not exist.
    virtual void* getMemory(unsigned index) const;
    virtual unsigned getMemorySize(unsigned index) const;
    virtual ModelPart* getChildPart(unsigned id) const;
    virtual ModelPart* getParentNode() const { return m_parent; }
    virtual ModelRoot* getRoot();
    virtual unsigned getUpdaterSum() const { return 0; }
    // How many values the part holds.
    virtual unsigned getElementSum() const { return m_valueSum; }
    // Replaces the vector's contents; NotHandled when the values have no names.
    virtual _ModelResult getElementNames(std::vector<std::string>& names) const;
    // A child comes (with its construction) or goes (with its destruction).
    virtual _ModelResult add(ModelPart* child);
    virtual _ModelResult remove(ModelPart* child);
    // The part's first updater has come, its last one has gone.
    virtual _ModelResult addSubscriber(ModelRoot*, unsigned) { return ModelResult_Success; }
    virtual _ModelResult removeSubscriber(ModelRoot*) { return ModelResult_Success; }
    // Whether the data are what the part holds.
    virtual bool isEqualMemory(const void* data, unsigned index) const;
    // Mends a copy of the value before it is stored, text ends included; false refuses it.
    virtual bool correctMemory(void*, unsigned) { return true; }
    // Stores the bytes and does nothing else.
    virtual void copyMemory(const void* data, unsigned index);
    // Append the data, values of this part, to an event payload; read such values into the data.
    // Refused when the payload ends too early.
    virtual _ModelResult encode(EvtSrv::MemoryHolder& holder, const void* data, unsigned index);
    virtual _ModelResult decode(EvtSrv::MemoryHolder& holder, void* data, unsigned index);
    // The same with text, each value followed by delmtr.
    virtual _ModelResult toString(std::ostream& stream, const void* data, unsigned index);
    virtual _ModelResult fromString(std::istream& stream, void* data, unsigned index);
    // Reverses the byte order of every value in the data; bytes and texts have none.
    virtual _ModelResult invert(void*, unsigned) { return ModelResult_Success; }
    // Write the part's values, through toString, through encode, and byte by byte. The last answers the
    // number of bytes.
    virtual _ModelResult serialize(std::ostream& stream, unsigned index);
    virtual _ModelResult serialize(EvtSrv::MemoryHolder& holder, unsigned index);
    virtual unsigned serialize(unsigned char* memory, unsigned index);
    // Read what serialize wrote and hand it to setToServer. The memory holds getMemorySize(index) bytes,
    // aligned to nothing; their number is the answer, whatever became of the values.
    virtual _ModelResult deserialize(std::istream& stream, unsigned index, ModelRoot* root, bool notify);
    virtual _ModelResult deserialize(EvtSrv::MemoryHolder& holder, unsigned index, ModelRoot* root, bool notify);
    virtual unsigned deserialize(const unsigned char* memory, unsigned index, ModelRoot* root, bool notify);
    // Stores a corrected value and then, with notify, calls update. Gets one index at a time.
    virtual _ModelResult sendUpdate(const void* data, unsigned index, ModelRoot* root, bool notify);
    // Takes an event of the model, such as ModelRoot::EvtTyp_Model_Initialize.
    virtual _ModelResult handleEvent(unsigned) { return ModelResult_NotHandled; }
    // Tells the updaters. The data are the part's own memory, so that after a nested change the
    // remaining updaters see the newest value.
    virtual _ModelResult update(const void*, unsigned) { return ModelResult_NotHandled; }
    // Somebody in this process has taken the root by name, or given it back.
    virtual void notifyConnectionFromClient() {}
    virtual void notifyDisconnectionFromClient() {}
    // For parts whose number of values changes; the library calls none of them.
    virtual void notifyIncreaseFromServer(unsigned) {}
    virtual void notifyIncreaseFromClient(unsigned) {}
    virtual void notifyDecreaseFromServer(unsigned) {}
    virtual void notifyDecreaseFromClient(unsigned) {}

    // The text for parameter paths, or null.
    const char* getName() const { return m_name ? m_name->c_str() : nullptr; }
    void setName(const char* name);

    // Stores a value, or with ModelPartIndex_All one after the other, ascending, because an early value
    // may decide what a later one can be. With notify the updaters run even when nothing changed.
    // Answers Refused when any value was, else Success when any was stored, else NotHandled.
    _ModelResult setToServer(const void* data, unsigned index, ModelRoot* root, bool notify);
    // Copies the value to out, which has room for getMemorySize(index) bytes.
    _ModelResult getFromServer(void* out, unsigned index, ModelRoot* root, bool notify);
    _ModelResult subscribeToServer(ModelRoot* root, bool withValue, const void* data, unsigned index);
    _ModelResult unsubscribeToServer(ModelRoot* root);
    _ModelResult sendEvent(ModelRoot* root, unsigned event);

    // The values of the part and all below it, in child order, each leaf filled up to a multiple of 4
    // bytes. Without a buffer the image is a new one, for destroyMemoryImage. With a buffer, size says
    // how long it is; when that is too short, the answer is null. Size always becomes the image's.
    unsigned char* createMemoryImage(unsigned& size, unsigned char* buffer, unsigned index);
    void destroyMemoryImage(unsigned char* image);
    unsigned getImageSize(unsigned index) const;
    // Loads an image through deserialize. A wrong size is refused before anything changes.
    _ModelResult setMemoryImage(const unsigned char* image, unsigned size, bool notify, unsigned index);

protected:
    // Gives the part room for its values, all 0. Every leaf calls it once, in its constructor.
    void reserveValues(unsigned valueSize, unsigned valueSum);

private:
    friend class ModelNode;

    // Refused when either is, else Success when either is.
    static _ModelResult joinResults(_ModelResult one, _ModelResult other);
    _ModelResult setOneValue(unsigned char* value, unsigned index, ModelRoot* root, bool notify);

    ModelPart* m_parent = nullptr;
    unsigned m_id = 0;
    std::optional<std::string> m_name;
    std::unique_ptr<unsigned char[]> m_memory;
    unsigned m_valueSize = 0;
    unsigned m_valueSum = 0;
};

// A part with children, which are its members and so go before it. It has no value of its own and is
// always written and read whole, whatever the index.
class KV_API ModelNode : public ModelPart {
public:
    ModelNode(ModelPart* parent, const char* name);
    ~ModelNode() override;

    unsigned getClass() const override { return 1; }
    _ModelResult init() override;
    _ModelResult fin() override;
    _ModelResult getChildIds(std::vector<unsigned>& ids) const override;
    _ModelResult getChildNames(std::vector<std::string>& names) const override;
    // The size of the image of everything below.
    unsigned getMemorySize(unsigned index) const override;
    ModelPart* getChildPart(unsigned id) const override;
    _ModelResult add(ModelPart* child) override;
    _ModelResult remove(ModelPart* child) override;
    _ModelResult serialize(std::ostream& stream, unsigned index) override;
    _ModelResult serialize(EvtSrv::MemoryHolder& holder, unsigned index) override;
    unsigned serialize(unsigned char* memory, unsigned index) override;
    _ModelResult deserialize(std::istream& stream, unsigned index, ModelRoot* root, bool notify) override;
    _ModelResult deserialize(EvtSrv::MemoryHolder& holder, unsigned index, ModelRoot* root, bool notify) override;
    unsigned deserialize(const unsigned char* memory, unsigned index, ModelRoot* root, bool notify) override;

private:
    template <typename Action> _ModelResult onAllChildren(Action action);

    std::vector<ModelPart*> m_children;
};

} // namespace ModelSrv
