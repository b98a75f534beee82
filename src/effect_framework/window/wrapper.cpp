#include "effect_framework/window/wrapper.h"

#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/values/effect.h"
#include "effect_framework/window/anx_editor.h"

JZebWrapper::JZebWrapper(AnxEditor& owner) : m_owner(owner) {}

JZebWrapper::~JZebWrapper()
{
    setGuiEditor(nullptr); // Closes the panel while the effect still exists.
}

void JZebWrapper::setEffect(std::unique_ptr<JEffect> effect)
{
    m_effect = std::move(effect);
    m_effect->setOwner(this);
}

void JZebWrapper::setGuiEditor(std::unique_ptr<JGuiEditor> editor)
{
    if (m_guiEditor)
        m_guiEditor->close();
    m_guiEditor = std::move(editor);
}

bool JZebWrapper::editorCommand(int kind, void* data)
{
    return m_guiEditor && m_guiEditor->dispatch(kind, data);
}

bool JZebWrapper::editorQuery(int id, void* out)
{
    return m_guiEditor && m_guiEditor->query(id, out);
}

void JZebWrapper::setParameterFromEditor(int index, float normalised)
{
    const JZebParameterStorage& storage = m_effect->storage();
    if (storage.isBound(index))
        m_owner.writeParameter(storage.slotForParameter(index),
                               static_cast<int>(storage.denormalise(index, normalised)));
    else
        m_effect->setParameter(index, normalised);
}
