#include "support/corda_files.h"

namespace CordaFiles {

namespace {

std::string filled(std::string text, std::size_t size, char filler = '\0')
{
    text.resize(size, filler);
    return text;
}

void overwrite(std::string& bytes, std::size_t position, const std::string& part)
{
    bytes.replace(position, part.size(), part);
}

} // namespace

std::string number16(unsigned int value)
{
    return {static_cast<char>(value >> 8), static_cast<char>(value)};
}

std::string number32(unsigned int value)
{
    return number16(value >> 16) + number16(value);
}

std::string makeProject(const std::map<std::string, std::vector<Item>>& contents, const std::string& modelCode)
{
    std::string file = filled(filled(modelCode, 48) + "JSFC", 512);
    std::size_t directory = 128;
    for (const auto& [type, items] : contents) {
        std::size_t dataOffset = 32;
        for (const Item& item : items)
            dataOffset += 32 + item.references.size();

        std::string entries = filled("E" + type + number32(static_cast<unsigned int>(32 + 32 * items.size())), 32);
        std::string headers = filled("D" + type, 32);
        std::string data;
        for (const Item& item : items) {
            const auto place = number32(static_cast<unsigned int>(dataOffset + data.size()));
            const std::string name =
                type == "WFM" ? std::string(4, '\1') + filled(item.name, 12, ' ') : filled(item.name, 16, ' ');
            entries += name + number32(item.number) + number32(static_cast<unsigned int>(item.data.size())) + place
                       + number32(item.key);
            const auto referenceSum = static_cast<unsigned int>(item.references.size() / 32);
            headers += filled(number32(item.key) + number32(referenceSum) + place, 32) + item.references;
            data += item.data;
        }
        const auto start = static_cast<unsigned int>(file.size());
        overwrite(file, directory, "E" + type + number32(start));
        overwrite(file, directory + 8, "D" + type + number32(static_cast<unsigned int>(start + entries.size())));
        directory += 16;
        file += entries + headers + data;
    }
    return file;
}

std::string makeReference(const std::string& type, unsigned int key, unsigned int position)
{
    return filled("E" + type + number32(key) + number32(position), 32);
}

std::string makeWaveReference(unsigned int wave)
{
    return filled(number32(wave), 32);
}

std::string makeSampleVoices(const std::map<unsigned int, unsigned int>& waveforms)
{
    std::string list(256, '\xFF');
    for (const auto& [place, waveform] : waveforms)
        overwrite(list, 2 * place, number16(waveform));
    return list;
}

std::string makeArpeggios(const std::map<unsigned int, Arpeggio>& arpeggios)
{
    constexpr unsigned int addressInInstrument = 0x8C6E1A48;
    constexpr unsigned int pointersSize = 20;
    std::string table(256 * pointersSize, '\0');
    for (const auto& [number, arpeggio] : arpeggios) {
        const auto end = [&] { return number32(static_cast<unsigned int>(addressInInstrument + table.size())); };
        std::string pointers;
        for (const std::string& track : arpeggio.tracks) {
            pointers += track.empty() ? number32(0) : end();
            table += track;
        }
        overwrite(table, number * pointersSize, pointers + end());
        table += filled(std::string(1, static_cast<char>(arpeggio.category)) + "\1\1" + filled(arpeggio.name, 8)
                            + arpeggio.settings,
                        53);
    }
    return table;
}

std::string makeWaves(const std::vector<std::vector<WaveBlock>>& waves)
{
    std::string table, blocks;
    const auto firstBlock = 512 + 16 * (waves.size() + 1);
    for (const auto& wave : waves) {
        table += filled(number32(static_cast<unsigned int>(firstBlock + blocks.size()))
                            + number32(static_cast<unsigned int>(wave.size())),
                        16);
        for (const WaveBlock& block : wave)
            blocks += filled(number32(static_cast<unsigned int>(block.samples.size())), 16) + filled(block.record, 64)
                      + filled(block.samples, (block.samples.size() + 15) / 16 * 16);
    }
    return filled(filled("", 48) + "JSFC", 512) + table + std::string(16, '\xFF') + blocks;
}

} // namespace CordaFiles
