#include "console/frame/editor_memory.h"

void EditorMemory::updateLeaf(ModelSrv::ModelPart* block, int leaf)
{
    ModelServiceMemory::updateLeaf(block, leaf);
}

void EditorMemory::refreshLeaf(ModelSrv::ModelPart* block)
{
    ModelServiceMemory::refreshLeaf(block);
}

TMemLeaf EditorMemory::leafFromAddress(short element, short parameter, short channel)
{
    return ModelServiceMemory::leafFromAddress(element, parameter, channel);
}

HRESULT EditorMemory::addTypeChangeListener(void*, QObject*, const char*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::removeTypeChangeListener(void*)
{
    return E_NOTIMPL;
}
