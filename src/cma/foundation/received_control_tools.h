#pragma once

#include <optional>

#include "system_service/model_tree/model_updater.h"

// These classes collect what the device sends in several messages.
namespace CMA {

// The bank select that waits for its program change.
class KV_API BankSelectManagementTool : public ModelSrv::ModelUpdater<unsigned char> {
public:
    static constexpr unsigned char None = 0xFF;

    void setMsb(unsigned char value) { m_msb = value; }
    void setLsb(unsigned char value) { m_lsb = value; }
    unsigned char msb() const { return m_msb; }
    unsigned char lsb() const { return m_lsb; }
    void clear() { m_msb = m_lsb = None; }
    bool isBankSelectReceived() const { return m_msb != None && m_lsb != None; }

    // Attached to the voice selection of a part. A new program number clears the bank select.
    void update(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    unsigned char m_msb = None;
    unsigned char m_lsb = None;
};

// The registered parameter that the next data entries are for. A complete number of a registered parameter replaces
// that of a non-registered one, and the other way round.
class KV_API RegisterdParameterManagementTool {
public:
    void setRpnMsb(unsigned char value) { set(m_rpn, m_rpn.msb, value); }
    void setRpnLsb(unsigned char value) { set(m_rpn, m_rpn.lsb, value); }
    void setNrpnMsb(unsigned char value) { set(m_nrpn, m_nrpn.msb, value); }
    void setNrpnLsb(unsigned char value) { set(m_nrpn, m_nrpn.lsb, value); }

    // The MSB and LSB in a byte each. Nothing if no registered parameter is active.
    std::optional<unsigned short> getRpnNumber() const;
    bool isNrpnActive() const { return m_active == &m_nrpn; }

private:
    struct Number {
        unsigned char msb = 0xFF;
        unsigned char lsb = 0xFF;
    };
    void set(const Number& number, unsigned char& half, unsigned char value);

    Number m_rpn;
    Number m_nrpn;
    const Number* m_active = nullptr;
};

// The part that received controllers are for, and the target of the bulk dump that is coming in.
class KV_API RecevedMidiCtrlManagementTool {
public:
    static constexpr unsigned char None = 0xFF;

    explicit RecevedMidiCtrlManagementTool(unsigned partSum) : m_partSum(partSum) {}

    unsigned char receivedPart() const { return m_part; }
    void setReceivedPart(unsigned char part);

    void setBulkTarget(unsigned char first, unsigned char second);
    void clearBulkTarget() { setBulkTarget(None, None); }
    unsigned char bulkTargetFirst() const { return m_bulkTargetFirst; }
    unsigned char bulkTargetSecond() const { return m_bulkTargetSecond; }

private:
    unsigned m_partSum;
    unsigned char m_part = 0;
    unsigned char m_bulkTargetFirst = None;
    unsigned char m_bulkTargetSecond = None;
};

} // namespace CMA
