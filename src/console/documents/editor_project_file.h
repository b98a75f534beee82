#pragma once

#include <span>

#include <QByteArrayList>

#include "console/assistants/mode_images.h"
#include "console/assistants/zeb_assistant.h"
#include "content_service/project_file.h"

class NamedValues;

// The whole state of the editor as one file: the user's voices, the sounds of both editor modes, the device's settings,
// and what the framework keeps for itself.
//
// Writing collects entries, and finish() makes the file. Reading changes nothing until isWhole() has accepted all of
// it.
class CEditorProjectFile : public ContSrv::ProjectFile {
public:
    // Kinds of entries beside the user's voices, by their numbers in the file.
    enum ModelData : int {
        MultiModel = 23,
        ArpeggioModel,
        VoiceModel, // of each part
        SystemModel,
        EditorData,
        MicroTuningModel,
        VoiceModeMultiModel,
        VoiceModeArpeggioModel,
        VoiceModeVoiceModel,
        MasterModel,
        AudioInputModel,
        AssignableSwitchModel,
        EffectBypassModel,
        AdditionalMultiModel,
        FavoriteData,
    };

    // What the documents of one editor hold. The voices of the related keyboard are shorter: voiceEnd is what they lack
    // at their end.
    struct Kind {
        std::span<const ModelData> models;
        std::span<const unsigned char> voiceEnd;
    };
    static const Kind ownKind;
    static const Kind keyboardKind;

    CEditorProjectFile(ContSrv::Data& data, unsigned openMode, NamedValues& memory, ContSrv::_ContSrvResult& result);

    // Saves these images in place of the sound that is heard. Those that are empty replace nothing.
    void setOwnImages(const ModeImages& images) { m_ownImages = images; }

    ContSrv::_ContSrvResult addVoiceContent();
    // Adds entries for the mode that is not shown only if a sound of it is kept.
    ContSrv::_ContSrvResult addModelDataEntries(ModelData type);
    ContSrv::_ContSrvResult setEditorData(const ByteImage& bytes) { return setOwnData(EditorData, bytes); }
    ContSrv::_ContSrvResult setFavoriteData(const ByteImage& bytes) { return setOwnData(FavoriteData, bytes); }
    ContSrv::_ContSrvResult finish() { return writeJSFCubeFile(m_dataFileInfos); }
    enum Section { ForBothModes, ForMultiMode, ForVoiceMode };
    // Returns one hash for each section, of the models that were added. Leaves out values that change without an edit.
    // Empty: the models can't be read.
    QByteArrayList hashesOfEdited();

    // Returns whether every image has its block's length and every voice a place in a user bank.
    bool isWhole(const Kind& kind);
    ContSrv::_ContSrvResult loadVoiceContent(); // Replaces all of the user's stored voices.
    ContSrv::_ContSrvResult extractModelDataEntries(ModelData type, const Kind& kind);
    ByteImage getEditorData() { return getOwnData(EditorData); }
    ByteImage getFavoriteData() { return getOwnData(FavoriteData); }

protected:
    ContSrv::_ContSrvResult writeModelDataChunk(ContSrv::_ContType type, const EntryElement& entry) override;

private:
    std::vector<EntryElement> entriesOf(int type);
    QByteArray readEntry(const EntryElement& entry);
    ContSrv::_ContSrvResult setOwnData(ModelData type, const ByteImage& bytes);
    ByteImage getOwnData(ModelData type);

    bool isShown(ModelData type);
    int imageSize(ModelData type);
    QByteArray ownImage(ModelData type, int index);
    bool getBytes(ModelData type, const EntryElement& entry, QByteArray& bytes);
    bool getImage(ModelData type, int index, QByteArray& image);
    bool setImage(ModelData type, int index, const QByteArray& image);
    ModelSrv::ModelPart& modelNode(ModelData type, int index);

    NamedValues& m_memory;
    ModeImages m_ownImages;
    ByteImage m_editorData;
    ByteImage m_favoriteData;
};
