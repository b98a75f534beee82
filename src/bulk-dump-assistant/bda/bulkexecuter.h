#pragma once

#include <memory>
#include <vector>

#include "bulk-dump-assistant/bda/blocktype.h"
#include "bulk-dump-assistant/bda/bulkmessage.h"
#include "cma/job_tools/job_tools.h"

namespace BDA {

using Frame = std::vector<unsigned char>;
using Bytes = std::span<unsigned char>;

enum class Direction { Sending, Received };

// What the executers of one assistant share: the transfer in progress.
struct ExecuterState {
    CMA::JobTools& tools;
    std::unique_ptr<CMA::TemporaryCoreModel> temporaryModel; // null if no transfer is open
    unsigned char targetPart = 0;
    bool isServerModelTarget = false; // whether the blocks belong to the live models
};

// Converts one kind of block between the data of a bulk dump and the models or the stored contents. One object
// serves all blocks of its kind: setBlock says which one is next.
class KV_API BulkExecuter {
public:
    BulkExecuter(ExecuterState& state, unsigned dataSize) : m_state(state), m_dataSize(dataSize) {}
    BulkExecuter(const BulkExecuter&) = delete;
    BulkExecuter& operator=(const BulkExecuter&) = delete;
    virtual ~BulkExecuter() = default;

    void setBlock(const Address& address, BlockType type, unsigned char index);
    // Replaces the frames by the answer to a request for the block.
    virtual BDAErr getBulkDumpMessage(std::vector<Frame>& frames);
    // Replaces the data by the block's data, as a bulk dump has them.
    BDAErr getData(Frame& data);
    // Reads the data of a received block.
    virtual BDAErr setBulkDumpMessage(ConstBytes data);

    const Address& getAddress() const { return m_address; }
    BlockType getBlockType() const { return m_type; }
    // The bank, part, element, key or micro tuning that the block belongs to.
    unsigned char getIndex() const { return m_index; }
    unsigned getDataSize() const { return m_dataSize; }

protected:
    // Builds the only frame of the block. If it fails, the frame must not be used.
    virtual BDAErr getBulkDumpMessageImplement(Frame& frame);
    // Reads the block's parameters from the data, or writes them there. When sending, the data have the block's size
    // and are 0.
    virtual BDAErr execBulkBlock(Bytes data, Direction direction);

    ExecuterState& state() { return m_state; }
    CMA::JobTools& tools() { return m_state.tools; }
    // The models of the transfer; null if there are none.
    CMA::MultiParameterModel* getMultiModel();
    CMA::ArpeggioParameterModel* getArpeggioModel();
    CMA::VoiceParameterModel* getVoiceModel();

    // Check whether the block can be read or written: there must be a model for it, and the data must have its length.
    // The name is for debug texts.
    BDAErr checkBlock(bool hasModel, Bytes data, const char* name,
                      std::source_location place = std::source_location::current()) const;
    BDAErr checkLength(Bytes data, const char* name,
                       std::source_location place = std::source_location::current()) const;

    // Begins a bulk dump in an empty frame. If the device number is off, nothing can be sent and the frame stays empty.
    BDAErr appendMessageHeader(Frame& frame, unsigned dataSize)
    {
        return appendMessageHeader(frame, dataSize, m_address);
    }
    BDAErr appendMessageHeader(Frame& frame, unsigned dataSize, const Address& address);
    // Ends the bulk dump after its data.
    static void appendMessageFooter(Frame& frame);

private:
    ExecuterState& m_state;
    const unsigned m_dataSize;
    BlockType m_type{};
    unsigned char m_index = 0;
    Address m_address;
};

} // namespace BDA
