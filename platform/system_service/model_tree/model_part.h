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
    ModelResult_NotHandled = 15, // there was nothing to do
    ModelResult_Refused = 24,    // the value is not allowed
};

inline constexpr unsigned ModelPartIndex_All = 0xFFFFFFFF;

enum StringFormat : unsigned { StringFormat_Void, StringFormat_WithUnit };

// Follows every value in the text form of a model. Display texts can contain blanks, but no line ends.
inline constexpr char delmtr[] = "\n";

// A node or a leaf of a model tree. A leaf holds one value or a set of them, each reached by its index;
// ModelPartIndex_All means the whole part.
//
// Every new value takes the same road: setToServer() copies it, correctMemory() can correct or refuse it, sendUpdate()
// stores it, and update() calls the updaters. All this happens before setToServer() returns. Updaters may set values
// themselves. The model has no lock.
class KV_API ModelPart {
public:
    // Joins the parent as its last child. The parent may be null, and so may the name.
    ModelPart(ModelPart* parent, const char* name);
    ModelPart(const ModelPart&) = delete;
    ModelPart& operator=(const ModelPart&) = delete;
    virtual ~ModelPart();

    // Derived classes may override these functions. The comments say what they do here.

    virtual unsigned getClass() const { return 0; } // 0: leaf, 1: node, 2: root.
    // Are called when the root starts or stops. A node calls them for its children.
    virtual _ModelResult init() { return ModelResult_Success; }
    virtual _ModelResult fin() { return ModelResult_Success; }
    // The index among the parent's children, from 0.
    virtual unsigned getId() const { return m_id; }
    // Replace the vector's contents. A leaf returns NotHandled.
    virtual _ModelResult getChildIds(std::vector<unsigned>& ids) const;
    virtual _ModelResult getChildNames(std::vector<std::string>& names) const;
    // The address of a value, and its number of bytes. Null and 0: there is no such index.
    virtual void* getMemory(unsigned index) const;
    virtual unsigned getMemorySize(unsigned index) const;
    virtual ModelPart* getChildPart(unsigned id) const;
    virtual ModelPart* getParentNode() const { return m_parent; }
    virtual ModelRoot* getRoot();
    virtual unsigned getUpdaterSum() const { return 0; }
    // The number of values.
    virtual unsigned getElementSum() const { return m_valueSum; }
    // Replaces the vector's contents. NotHandled: the values have no names.
    virtual _ModelResult getElementNames(std::vector<std::string>& names) const;
    // Are called by a child's constructor and destructor.
    virtual _ModelResult add(ModelPart* child);
    virtual _ModelResult remove(ModelPart* child);
    // Are called when the part's first updater was added, and when its last one was removed.
    virtual _ModelResult addSubscriber(ModelRoot*, unsigned) { return ModelResult_Success; }
    virtual _ModelResult removeSubscriber(ModelRoot*) { return ModelResult_Success; }
    // Whether the part's values are equal to the data.
    virtual bool isEqualMemory(const void* data, unsigned index) const;
    // Corrects a copy of the value before it is stored, also the bytes after a text's end. False: refuses the value.
    virtual bool correctMemory(void*, unsigned) { return true; }
    // Only stores the bytes.
    virtual void copyMemory(const void* data, unsigned index);
    // Write values of this part to an event's payload, and read them from there. Refused: the payload is too short.
    virtual _ModelResult encode(EvtSrv::MemoryHolder& holder, const void* data, unsigned index);
    virtual _ModelResult decode(EvtSrv::MemoryHolder& holder, void* data, unsigned index);
    // Write and read the values as text. delmtr follows each value.
    virtual _ModelResult toString(std::ostream& stream, const void* data, unsigned index);
    virtual _ModelResult fromString(std::istream& stream, void* data, unsigned index);
    // Reverses the byte order of every value in the data. Does nothing for single bytes and texts.
    virtual _ModelResult invert(void*, unsigned) { return ModelResult_Success; }
    // Write the part's values: to a stream with toString(), to a holder with encode(), and to memory byte by byte. The
    // last one returns the number of bytes.
    virtual _ModelResult serialize(std::ostream& stream, unsigned index);
    virtual _ModelResult serialize(EvtSrv::MemoryHolder& holder, unsigned index);
    virtual unsigned serialize(unsigned char* memory, unsigned index);
    // Read what serialize() has written, and give it to setToServer(). The memory has getMemorySize(index) bytes and
    // needs no alignment. For the memory, the result is this number of bytes, even if the values were refused.
    virtual _ModelResult deserialize(std::istream& stream, unsigned index, ModelRoot* root, bool notify);
    virtual _ModelResult deserialize(EvtSrv::MemoryHolder& holder, unsigned index, ModelRoot* root, bool notify);
    virtual unsigned deserialize(const unsigned char* memory, unsigned index, ModelRoot* root, bool notify);
    // Stores a corrected value. notify: calls update() afterwards. Is called for one index at a time.
    virtual _ModelResult sendUpdate(const void* data, unsigned index, ModelRoot* root, bool notify);
    // Handles an event of the model, such as ModelRoot::EvtTyp_Model_Initialize.
    virtual _ModelResult handleEvent(unsigned) { return ModelResult_NotHandled; }
    // Calls the updaters. The data are the part's own memory. So if an updater changes the value, the updaters after it
    // get the newest value.
    virtual _ModelResult update(const void*, unsigned) { return ModelResult_NotHandled; }
    // Are called when a client in this process has got the root by its name, or released it.
    virtual void notifyConnectionFromClient() {}
    virtual void notifyDisconnectionFromClient() {}
    // For parts whose number of values changes. The library never calls these functions.
    virtual void notifyIncreaseFromServer(unsigned) {}
    virtual void notifyIncreaseFromClient(unsigned) {}
    virtual void notifyDecreaseFromServer(unsigned) {}
    virtual void notifyDecreaseFromClient(unsigned) {}

    // The name in parameter paths, or null.
    const char* getName() const { return m_name ? m_name->c_str() : nullptr; }
    void setName(const char* name);

    // Stores a value. ModelPartIndex_All: stores all values in ascending order, since a value can depend on those
    // before it. notify: calls the updaters even if nothing has changed. Returns Refused if a value was refused, else
    // Success if one was stored, else NotHandled.
    _ModelResult setToServer(const void* data, unsigned index, ModelRoot* root, bool notify);
    // Copies the value to "out", which must have room for getMemorySize(index) bytes.
    _ModelResult getFromServer(void* out, unsigned index, ModelRoot* root, bool notify);
    _ModelResult subscribeToServer(ModelRoot* root, bool withValue, const void* data, unsigned index);
    _ModelResult unsubscribeToServer(ModelRoot* root);
    _ModelResult sendEvent(ModelRoot* root, unsigned event);

    // Makes an image: the values of the part and of everything below it, in the order of the children. Each leaf is
    // filled up to a multiple of 4 bytes. Without a buffer, it allocates the image; call destroyMemoryImage() later.
    // With a buffer, "size" is the buffer's length, and null means that it is too short. "size" always gets the size of
    // the image.
    unsigned char* createMemoryImage(unsigned& size, unsigned char* buffer, unsigned index);
    void destroyMemoryImage(unsigned char* image);
    unsigned getImageSize(unsigned index) const;
    // Loads an image with deserialize(). An image of the wrong size is refused and changes nothing.
    _ModelResult setMemoryImage(const unsigned char* image, unsigned size, bool notify, unsigned index);

protected:
    // Allocates the values and sets them to 0. Every leaf calls it once, in its constructor.
    void reserveValues(unsigned valueSize, unsigned valueSum);

private:
    friend class ModelNode;

    // Refused if one of the results is Refused, else Success if one is Success.
    static _ModelResult joinResults(_ModelResult one, _ModelResult other);
    _ModelResult setOneValue(unsigned char* value, unsigned index, ModelRoot* root, bool notify);

    ModelPart* m_parent = nullptr;
    unsigned m_id = 0;
    std::optional<std::string> m_name;
    std::unique_ptr<unsigned char[]> m_memory;
    unsigned m_valueSize = 0;
    unsigned m_valueSum = 0;
};

// A part with children. The children are members of the derived class, so they are deleted before the node. A node has
// no value of its own. It ignores the index, and always writes and reads everything below it.
class KV_API ModelNode : public ModelPart {
public:
    ModelNode(ModelPart* parent, const char* name);
    ~ModelNode() override;

    unsigned getClass() const override { return 1; }
    _ModelResult init() override;
    _ModelResult fin() override;
    _ModelResult getChildIds(std::vector<unsigned>& ids) const override;
    _ModelResult getChildNames(std::vector<std::string>& names) const override;
    // The size of the node's image.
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
