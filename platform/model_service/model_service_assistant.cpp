/*
 * Answers each question about a parameter with a zero value: 0 for numbers, false for yes or no.
 * The calls don't look at their arguments and keep no state. Functions that could return text
 * through a reference leave it unchanged, so a caller must test the result before it uses the
 * text.
 */
#include "model_service/model_service_assistant.h"

ModelServiceAssistant::~ModelServiceAssistant() = default;

void ModelServiceAssistant::addUpdater(ModelSrv::ModelPart*) {}

void ModelServiceAssistant::deleteUpdater(ModelSrv::ModelPart*) {}

unsigned ModelServiceAssistant::getDefault(const TMemLeaf&)
{
    return {};
}

unsigned ModelServiceAssistant::getMinimum(const TMemLeaf&)
{
    return {};
}

unsigned ModelServiceAssistant::getMaximum(const TMemLeaf&)
{
    return {};
}

unsigned ModelServiceAssistant::getCurrent(const TMemLeaf&)
{
    return {};
}

// {} is false for a bool, and the value passed in is not kept.
bool ModelServiceAssistant::setCurrent(const TMemLeaf&, unsigned, bool)
{
    return {};
}

unsigned ModelServiceAssistant::getIndexCount(const TMemLeaf&)
{
    return {};
}

unsigned ModelServiceAssistant::getValueFromIndex(const TMemLeaf&, unsigned)
{
    return {};
}

unsigned ModelServiceAssistant::getIndexFromValue(const TMemLeaf&, unsigned)
{
    return {};
}

bool ModelServiceAssistant::getNameFromValue(const TMemLeaf&, unsigned, std::string&)
{
    return {};
}

bool ModelServiceAssistant::getNameFromIndex(const TMemLeaf&, unsigned, std::string&)
{
    return {};
}

// Neither the string nor the bool behind the pointer is written, so the pointer may be null.
bool ModelServiceAssistant::getParamName(const TMemLeaf&, std::string&, bool*)
{
    return {};
}

bool ModelServiceAssistant::getParamPath(ModelSrv::ModelPart*, std::string&)
{
    return {};
}

bool ModelServiceAssistant::isString(const TMemLeaf&)
{
    return {};
}

bool ModelServiceAssistant::getString(const TMemLeaf&, std::string&)
{
    return {};
}

bool ModelServiceAssistant::setString(const TMemLeaf&, const std::string&)
{
    return {};
}

bool ModelServiceAssistant::getParamNodeName(ModelSrv::ModelPart*, std::string&)
{
    return {};
}
