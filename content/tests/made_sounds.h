#pragma once

#include <gtest/gtest.h>

#include "preset_library.h"

// The files that the program's own tables make, in the order in which they are registered.
inline const std::vector<FilePack::File>& madeFiles()
{
    static const std::vector<FilePack::File> files = [] {
        const PresetLibrary library(TABLES);
        for (const std::string& fault : library.getFaults())
            ADD_FAILURE() << fault;
        return library.getFiles().getAll();
    }();
    return files;
}

// The text that the editor shows for a parameter.
template <class T> std::string shownValue(const ModelSrv::ModelParameters<T>& parameters, unsigned index)
{
    constexpr unsigned fullTexts = 255;
    return parameters.getSpecification().valueToString(index, fullTexts, ModelSrv::StringFormat_Void,
                                                       parameters.getValue(index));
}
