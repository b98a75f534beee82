#pragma once

#include <QMetaType>

// What the libraries tell each other about transfers.

enum class TransferHolder { Nobody, AutoSync, DataSync, Fetch, Contents, Window }; // one has the device at a time

namespace Bulk {

enum Error {
    NoError = 0,
    TimeOut = 1,
    ChecksumError = 2,
    SyncFailed = 3,
    FirmwareVersionError = 4,
    PortsNotAssigned = 5,
    IncorrectHardware = 6,
    Busy = 7,
    OtherVoices = 8, // The device's voices would replace some that may exist only in the editor.
};

enum BulkType {
    CurrentMulti = 0,
    QuickSetups = 1,
    MasterEffects = 2,
    MicroTunings = 3,
    CurrentVoice = 4,
    NormalUserBank1 = 5,
    NormalUserBank2 = 6,
    NormalUserBank3 = 7,
    DrumUserBank = 8,
    PresetFavorites = 9,
    AllFavorites = 10,
    MixingVoice = 11,
    CurrentEditBuffer = 12, // what plays: CurrentVoice, or CurrentMulti without its stored voices
    EndMarker = 13,
};

} // namespace Bulk

namespace ZebEditorMidi {

enum SyncDirection { PcToDevice = 0, DeviceToPc = 1 };

} // namespace ZebEditorMidi

Q_DECLARE_METATYPE(Bulk::Error)
Q_DECLARE_METATYPE(Bulk::BulkType)
Q_DECLARE_METATYPE(ZebEditorMidi::SyncDirection)
