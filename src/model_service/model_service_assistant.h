#pragma once

#include <memory>
#include <string>

#include "memapi/model_service_interface.h"

class ModelServiceMemory;

// Reads and sets the values of a device model, which it knows only as a tree of blocks. The framework derives its
// own assistant from it.
class KV_API ModelServiceAssistant {
public:
    explicit ModelServiceAssistant(ModelServiceMemory& memory);
    ModelServiceAssistant(const ModelServiceAssistant&) = delete;
    ModelServiceAssistant& operator=(const ModelServiceAssistant&) = delete;
    virtual ~ModelServiceAssistant();

    ModelServiceMemory& memory() const { return m_memory; }

    virtual void buildMap() = 0; // registers every named parameter with the memory interface

    // Passes every change of the block on to the memory interface's updateLeaf(). A second call changes nothing.
    virtual void addUpdater(ModelSrv::ModelPart* block);
    virtual void deleteUpdater(ModelSrv::ModelPart* block);
    void deleteAllUpdaters(); // while the device model still exists

    virtual unsigned getDefault(const TMemLeaf& leaf);
    virtual unsigned getMinimum(const TMemLeaf& leaf);
    virtual unsigned getMaximum(const TMemLeaf& leaf);
    virtual unsigned getCurrent(const TMemLeaf& leaf);
    virtual bool setCurrent(const TMemLeaf& leaf, unsigned value, bool notify);

    // For parameters whose value list has gaps: how many values there are, and which one stands where, from 0.
    virtual unsigned getIndexCount(const TMemLeaf& leaf);
    virtual unsigned getValueFromIndex(const TMemLeaf& leaf, unsigned index);
    virtual unsigned getIndexFromValue(const TMemLeaf& leaf, unsigned value);

    // Texts; false when there is none. The flag of a parameter's name tells whether the parameter exists at present:
    // each effect type has parameters of its own.
    virtual bool getNameFromValue(const TMemLeaf& leaf, unsigned value, std::string& name);
    virtual bool getNameFromIndex(const TMemLeaf& leaf, unsigned index, std::string& name);
    virtual bool getParamName(const TMemLeaf& leaf, std::string& name, bool* flag);
    virtual bool getParamPath(ModelSrv::ModelPart* block, std::string& path);
    virtual bool isString(const TMemLeaf& leaf);
    virtual bool getString(const TMemLeaf& leaf, std::string& text);
    virtual bool setString(const TMemLeaf& leaf, const std::string& text);
    virtual bool getParamNodeName(ModelSrv::ModelPart* node, std::string& name); // one step of a path

private:
    struct Updaters;

    ModelServiceMemory& m_memory;
    std::unique_ptr<Updaters> m_updaters;
};
