#include "model_service/model_service_assistant.h"
#include "model_service/model_service_qobject.h"
#include "model_service/model_service_state.h"
#include "model_service/parameter_value.h"

// Names, titles and the texts of values.

std::string ModelServiceMemory::deviceText(const QString& text)
{
    std::string result;
    for (const QChar character : text)
        result += character >= u' ' && character <= u'~' ? character.toLatin1() : '?';
    return result;
}

HRESULT ModelServiceMemory::MAPI_getRawStringForValue(short element, short parameter, short channel, int value,
                                                      std::string* text)
{
    const std::lock_guard lock(*mutex());
    const auto held = valueAt(element, parameter, channel);
    if (!held || !text)
        return E_FAIL;
    if (const ValueName name = m_state->valueNames.value(watcherKey(element, parameter, 0))) {
        *text = name(value).toStdString();
        return S_OK;
    }
    return held->text(value, *text) ? S_OK : E_FAIL;
}

HRESULT ModelServiceMemory::MAPI_getDisplayStringForValue(short channel, int, QString* text, QPixmap*, int value, int,
                                                          short element, short parameter)
{
    const std::lock_guard lock(*mutex());
    if (!text || !m_state->parameters.find(element, parameter, channel))
        return E_FAIL;
    if (MAPI_getStringParam(element, parameter, channel, *text) == S_OK)
        return S_OK; // a name has no number
    std::string name;
    *text = MAPI_getRawStringForValue(element, parameter, channel, value, &name) == S_OK ? QString::fromStdString(name)
                                                                                         : QString::number(value);
    return S_OK;
}

HRESULT ModelServiceMemory::MAPI_getParamName(short element, short parameter, short channel, QString& name,
                                              bool& hasName)
{
    const std::lock_guard lock(*mutex());
    name = m_state->titles.value(watcherKey(element, parameter, 0));
    hasName = !name.isEmpty();
    if (hasName)
        return S_OK;
    const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
    std::string title;
    hasName = leaf.node && m_assistant && m_assistant->getParamName(leaf, title, &hasName) && hasName && !title.empty();
    if (hasName)
        name = QString::fromStdString(title);
    return leaf.node ? S_OK : E_FAIL;
}

HRESULT ModelServiceMemory::MAPI_getParamPath(short element, short parameter, short channel, QString& path)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
    std::string text;
    const bool found = leaf.node && m_assistant && m_assistant->getParamPath(leaf.node, text);
    path = QString::fromStdString(text);
    return found ? S_OK : E_FAIL;
}

bool ModelServiceMemory::MAPI_isStringParam(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
    return leaf.node && m_assistant && m_assistant->isString(leaf);
}

HRESULT ModelServiceMemory::MAPI_getStringParam(short element, short parameter, short channel, QString& text)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
    std::string stored;
    if (!leaf.node || !m_assistant || !m_assistant->getString(leaf, stored))
        return E_FAIL;
    text = QString::fromLatin1(stored.data(), static_cast<qsizetype>(stored.size()));
    return S_OK;
}

HRESULT ModelServiceMemory::MAPI_setStringParam(short element, short parameter, short channel, const QString& text)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf leaf = leafFromAddress(element, parameter, channel);
    std::string stored;
    if (!leaf.node || !m_assistant || !m_assistant->getString(leaf, stored))
        return E_FAIL;
    const std::string newText = deviceText(text);
    return newText == stored || m_assistant->setString(leaf, newText) ? S_OK : E_FAIL;
}

HRESULT ModelServiceMemory::MAPI_showInformation(TMemProxy* proxy)
{
    if (!m_serviceObject)
        return E_FAIL;
    emit m_serviceObject->showInformation(proxy);
    return S_OK;
}

HRESULT ModelServiceMemory::MAPI_hideInformation(TMemProxy* proxy)
{
    if (!m_serviceObject)
        return E_FAIL;
    emit m_serviceObject->hideInformation(proxy);
    return S_OK;
}
