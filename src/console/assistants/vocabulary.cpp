#include "console/assistants/vocabulary.h"

#include <cstddef>
#include <iterator>

namespace {

// clang-format off

constexpr const char* const voiceBanks[] = {
    "Normal Preset 1", "Normal Preset 2", "Normal Preset 3", "Normal Preset 4", "Normal Preset 5", "Normal Preset 6",
    "Normal Preset 7", "Normal Preset 8", "Normal User 1", "Normal User 2", "Normal User 3", "Normal GM", "Drum GM",
    "Drum Preset", "Drum User", "Mixing"
};

constexpr const char* const voiceBankShortNames[] = {
    "PR1", "PR2", "PR3", "PR4", "PR5", "PR6", "PR7", "PR8", "US1", "US2", "US3", "GM", "GD", "PD", "UD", "MV"
};

constexpr const char* const voiceMainCategories[] = {
    "Acoustic Piano", "Keyboard", "Organ", "Guitar", "Bass", "Strings", "Brass", "Sax / Woodwind", "Synth Lead",
    "SynthPad/Choir", "Synth Comp", "Chromatic Percussion", "Drum / Percussion", "Sound Effect", "Musical Effect",
    "Ethnic", "No Assign"
};

constexpr const char* const voiceMainCategoryShortNames[] = {
    "Pn", "Kb", "Or", "Gt", "Bs", "St", "Br", "SW", "Ld", "Pd", "Sc", "Cp", "Dr", "Se", "Me", "Et", ""
};

constexpr const char* const voiceSubCategories[][6] = {
    {"Acoustic", "Layer", "Modern", "Vintage", "Arpeggio", "No Assign"},
    {"Electric Piano", "FM Piano", "Clavi", "Synth", "Arpeggio", "No Assign"},
    {"Tone Wheel", "Combo", "Pipe", "Synth", "Arpeggio", "No Assign"},
    {"Acoustic", "Electric Clean", "Electric Distortion", "Synth", "Arpeggio", "No Assign"},
    {"Acoustic", "Electric", "Synth", "Arpeggio", "No Assign", ""},
    {"Solo", "Ensemble", "Pizzicato", "Synth", "Arpeggio", "No Assign"},
    {"Solo", "Brass Ensemble", "Orchestra", "Synth", "Arpeggio", "No Assign"},
    {"Saxophone", "Flute", "Woodwind", "Reed / Pipe", "Arpeggio", "No Assign"},
    {"Analog", "Digital", "Hip Hop", "Dance", "Arpeggio", "No Assign"},
    {"Analog", "Warm", "Bright", "Choir", "Arpeggio", "No Assign"},
    {"Analog", "Digital", "Fade", "Hook", "Arpeggio", "No Assign"},
    {"Mallet Percussion", "Bell", "Synth Bell", "Pitched Drum", "Arpeggio", "No Assign"},
    {"Drums", "Percussion", "Synth", "Arpeggio", "No Assign", ""},
    {"Moving", "Ambient", "Nature", "Sci-Fi", "Arpeggio", "No Assign"},
    {"Moving", "Ambient", "Sweep", "Hit", "Arpeggio", "No Assign"},
    {"Bowed", "Plucked", "Struck", "Blown", "Arpeggio", "No Assign"},
    {"No Assign", "", "", "", "", ""}
};

constexpr const char* const arpeggioMainCategories[] = {
    "ApKb", "Organ", "GtPl", "GtMG", "Bass", "BaMG", "Strng", "Brass", "RdPp", "Lead", "PdMe", "CPrc", "DrPc", "Seq",
    "Chord", "Hybrd", "Cntr", "NoAsg"
};

constexpr const char* const arpeggioSubCategories[] = {
    "Rock", "R&B", "Elect", "Jazz", "World", "Genrl", "Comb", "Zone", "Z.Pad", "Filtr", "Exprs", "Pan", "Mod",
    "Pbend", "Asign", "NoAsg"
};

constexpr const char* const waveCategories[] = {
    "--", "Ap", "Ep", "Kb", "Cp", "Or", "Gt", "Ba", "St", "Br", "Rd", "Pi", "Vo", "Wv", "Me", "Se", "Pc", "Dr"
};

constexpr const char* const phraseCategories[] = {
    "--", "Ap", "Ba", "Br", "Co", "Cp", "Dr", "Ep", "Gt", "Kb", "Ld", "Me", "Or", "Pc", "Pd", "Ph", "Pk", "Rd", "Rp",
    "Sc", "Se", "St", "Ww", "Cd"
};

// Each begins with the number of its category.
constexpr const char* const phrases[] = {
    "01:Balld1", "01:Balld2", "01:Balld3", "01:Clasic", "01:Houze", "01:House", "01:Hntonk", "01:Jazz1", "01:Jazz2",
    "01:Rock1", "02:Acoust", "02:Analog", "02:BoomBx", "02:Brief", "02:Dark", "02:Frtles", "02:Gnarl", "02:OlHse",
    "02:R'n'B", "02:Rock1", "02:Rock2", "02:Seq1", "02:Seq2", "02:Seq3", "02:Seq4", "02:Seq5", "02:Slap",
    "02:Smooth", "02:Techno", "02:Termin", "03:FnFr1", "03:FnFr2", "03:FnFr3", "03:Horn", "03:Sect", "03:SftEns",
    "03:Synth", "03:Tbone", "03:Trmpet", "03:Trpmte", "03:Tuba", "03:Tutti", "04:AhDnce", "04:BassLd", "04:Holidy",
    "04:JapnAp", "04:MGulAp", "04:MinArp", "04:PingPg", "04:Rabbit", "04:ShprAp", "04:Sorted", "04:SpcRun",
    "04:TitnAp", "04:VceCui", "04:VinArp", "04:WscrAp", "05:Steel1", "06:16bt1", "06:16bt2", "06:AfroAp", "06:Agogo",
    "06:Bossa", "06:Brush", "06:D'n'B1", "06:D'n'B2", "06:D'n'B3", "06:Dub", "06:DubKit", "06:Esnare", "06:EthnAp",
    "06:Funk1", "06:Funk2", "06:Hhop1", "06:Hhop2", "06:Hhop3", "06:Hhop4", "06:Hhop5", "06:House", "06:Jazz1",
    "06:Jazz2", "06:Latin1", "06:Latin2", "06:Latin3", "06:Orch", "06:Percus", "06:R'n'B1", "06:R'n'B2", "06:R'n'B3",
    "06:Rock1", "06:Rock2", "06:Rock3", "06:Rock4", "06:Snares", "06:Techno", "06:Toms", "06:TribAp", "07:Acid",
    "07:Ballad", "07:County", "07:RZbal1", "07:RZbal2", "07:Dyna", "07:IcePno", "07:epPad", "07:Rhodes", "07:Wurly1",
    "07:Wurly2", "08:12strg", "08:Banjo", "08:BassLd", "08:ChsAp2", "08:ChsAp1", "08:ChStrt", "08:Clean",
    "08:FlkApg", "08:FnkApg", "08:FunkAp", "08:Grung1", "08:Grung2", "08:Grung3", "08:Jazz1", "08:Jazz2", "08:Latin",
    "08:Lead1", "08:Lead2", "08:Lead3", "08:Lead4", "08:Mute1", "08:Mute2", "08:Nylapg", "08:RckaBl", "08:Sitar",
    "08:Spank", "08:Spansh", "08:StrApg", "08:Strum", "08:TexMex", "08:Thug", "08:WahWah", "09:Clav1", "09:Clav2",
    "09:Clav3", "09:Comp", "10:Lead1", "10:Lead2", "10:Lead3", "10:Lead4", "10:Lead5", "10:Lead6", "10:Lead7",
    "11:Champ1", "11:D or A", "11:EtnlAp", "11:SiamAp", "12:Barock", "12:Bird", "12:Bossa1", "12:Church",
    "12:Circus", "12:Funk", "12:Gospl1", "12:House", "12:Jazz1", "12:Jazz2", "12:Ohpipe", "12:Pipe", "12:Rock1",
    "12:Rock2", "12:Shufle", "12:Tango", "13:BaliAp", "13:Celest", "13:Dulcim", "13:Glock", "13:Harpsi", "13:IndApg",
    "13:Kalmba", "13:Koto", "13:Mbox1", "13:Mbox2", "13:Marmb1", "13:Marmb2", "13:Shami1", "13:Tbell1", "13:Tbell2",
    "13:TripAp", "13:Vibe", "13:Xylo", "14:Bronx", "14:Chord1", "14:Chord2", "14:Chord3", "14:Ethnic", "14:FstAk1",
    "14:FstAk2", "14:FstAk3", "14:Glass1", "14:Glass2", "14:Glass3", "14:NewAge", "14:PrcVox", "14:Slow1",
    "14:Slow2", "14:Slow3", "14:Swell1", "14:Swell2", "14:Vox1", "14:Vox2", "14:withMW", "15:Seq1", "15:Seq2",
    "15:Seq3", "15:Seq4", "15:Seq5", "15:Seq6", "15:Seq7", "15:Seq8", "15:Seq9", "15:Seq10", "15:Seq11", "15:Seq12",
    "16:Harp", "17:AltSax", "17:BarSax", "17:Clarin", "17:Harp1", "17:Harp2", "17:SaxEns", "17:SprSax", "18:Shanai",
    "19:Poly1", "19:Poly2", "19:Poly3", "19:Poly4", "20:Amoeba", "20:Choper", "20:Frets", "20:Goa", "20:Gunsht",
    "20:Phone", "20:Racer", "20:S'n'H", "20:Tweet", "21:BckGnd", "21:BigEn1", "21:BigEn2", "21:Bigfst", "21:BigStr",
    "21:BrsStr", "21:Cbass1", "21:Cbass2", "21:Cello", "21:Fiddle", "21:Pizz", "21:Quart1", "21:Quart2", "21:Sitar",
    "21:Viola", "21:Violn1", "21:Violn2", "22:BagPip", "22:Bottle", "22:Ensble", "22:Flute1", "22:Flute2",
    "22:Flute3", "22:Shaka1", "22:Shaka2", "22:Whstle", "23:1 note", "23:maj", "23:maj6", "23:maj7", "23:maj9",
    "23:min", "23:min7", "23:7", "23:7+9", "23:7-9", "23:79+11", "23:11", "23:13", "23:dim", "23:sus4"
};
// clang-format on

constexpr const char* const arpeggioBanks[] = {"Preset", "User"};
constexpr const char* const waveBanks[] = {"Preset", "User Wave"};
constexpr const char* const multiBanks[] = {"Preset 1", "Preset 2", "Preset 3"};

template <std::size_t count> const char* word(const char* const (&words)[count], int index)
{
    return index >= 0 && static_cast<std::size_t>(index) < count ? words[index] : nullptr;
}

} // namespace

namespace vocabulary {

static_assert(std::size(phrases) == phraseSum);

const char* voiceBank(int index)
{
    return word(voiceBanks, index);
}

const char* voiceBankShort(int index)
{
    return word(voiceBankShortNames, index);
}

const char* voiceMainCategory(int index)
{
    return word(voiceMainCategories, index);
}

const char* voiceMainCategoryShort(int index)
{
    return word(voiceMainCategoryShortNames, index);
}

const char* voiceSubCategory(int main, int sub)
{
    return voiceMainCategory(main) ? word(voiceSubCategories[main], sub) : nullptr;
}

const char* arpeggioBank(int index)
{
    return word(arpeggioBanks, index);
}

const char* arpeggioMainCategory(int index)
{
    return word(arpeggioMainCategories, index);
}

const char* arpeggioSubCategory(int index)
{
    return word(arpeggioSubCategories, index);
}

const char* waveBank(int index)
{
    return word(waveBanks, index);
}

const char* waveCategory(int index)
{
    return word(waveCategories, index);
}

const char* multiBank(int index)
{
    return word(multiBanks, index);
}

const char* phrase(int number)
{
    return word(phrases, number - 1);
}

ZebIMemAPI::TNames phraseList()
{
    ZebIMemAPI::TNames names;
    for (int number = 1; number <= phraseSum; ++number)
        names[number] = phrase(number);
    return names;
}

const char* phraseCategory(int index)
{
    return word(phraseCategories, index);
}

} // namespace vocabulary
