/*
 * Builds the whole library in memory first, reports its faults on the error stream, and writes
 * both outputs only if there are none.
 */
#include <cstdio>

#include "preset_library.h"

// Makes the preset contents of the program from the tables of sounds.
int main(int argumentCount, char** arguments)
{
    if (argumentCount != 4) {
        std::fprintf(stderr, "Usage: content_generator TABLES PRESET_FILES ARPEGGIO_VOICES\n");
        return 2;
    }
    const PresetLibrary library(arguments[1]);
    for (const std::string& fault : library.getFaults())
        std::fprintf(stderr, "%s\n", fault.c_str());
    if (!library.getFaults().empty())
        return 1;
    // The arpeggio voices are only written once the files are.
    if (library.getFiles().write(arguments[2]) && FilePack::writeFile(arguments[3], library.getArpeggioVoices()))
        return 0;
    std::fprintf(stderr, "The preset contents could not be written.\n");
    return 1;
}
