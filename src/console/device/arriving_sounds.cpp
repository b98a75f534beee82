#include "console/device/arriving_sounds.h"

#include <algorithm>
#include <utility>

#include "include/device_address_names.h"

using namespace DeviceAddress;

namespace {

bool contains(const auto& addresses, const ZebEditorMidi::Address& address)
{
    return std::ranges::find(addresses, address) != addresses.end();
}

// Returns the address to request for the sound that ends with this dump: its header, or the file itself.
ZebEditorMidi::Address requestFor(const ZebEditorMidi::Address& end)
{
    return end.high == kFooterHigh ? headerOf(end) : end;
}

} // namespace

ArrivingSounds::Verdict ArrivingSounds::judge(const Address& dump, bool isDamaged, const std::vector<Address>& missing)
{
    const bool isFile = dump.high == kFileHigh;
    const bool begins = isFile || dump.high == kHeaderHigh;
    m_isDamaged = isDamaged || (m_isDamaged && !begins);
    if (!isDamaged)
        std::erase(m_neverSent, dump);
    Verdict verdict;
    if (begins && !isDamaged)
        verdict.toRequest = begin(dump);
    if (isFile || dump.high == kFooterHigh)
        verdict.arrival = end(requestFor(dump), missing);
    if (verdict.arrival == ComesAgain)
        verdict.toRequest = requestFor(dump);
    return verdict;
}

// If the sound before is still open now, its end has got lost.
std::optional<ArrivingSounds::Address> ArrivingSounds::begin(const Address& sound)
{
    const auto before = std::exchange(m_open, sound);
    if (!before || *before == sound || std::ranges::count(m_askedAgain, *before, &AskedAgain::sound))
        return std::nullopt;
    m_askedAgain.push_back({*before, {footerOf(*before)}});
    return before;
}

// Judges a sound that has ended. If the same blocks are missing a second time, this device never sends them, and the
// sound counts as whole.
ArrivingSounds::Arrival ArrivingSounds::end(const Address& sound, std::vector<Address> missing)
{
    m_open.reset();
    const bool isDamaged = std::exchange(m_isDamaged, false);
    std::erase_if(missing, [this](const Address& block) { return contains(m_neverSent, block); });

    const auto asked = std::ranges::find(m_askedAgain, sound, &AskedAgain::sound);
    const bool isSecondTime = asked != m_askedAgain.end();
    const std::vector<Address> missingBefore = isSecondTime ? std::move(asked->missing) : std::vector<Address>();
    if (isSecondTime)
        m_askedAgain.erase(asked);

    if (!isDamaged && missing.empty())
        return Whole;
    if (!isSecondTime) {
        m_askedAgain.push_back({sound, std::move(missing)});
        return ComesAgain;
    }
    const auto wasMissing = [&](const Address& block) { return contains(missingBefore, block); };
    if (isDamaged || !std::ranges::all_of(missing, wasMissing))
        return Lost;
    m_neverSent.insert(m_neverSent.end(), missing.begin(), missing.end());
    return Whole;
}

void ArrivingSounds::requestFailed(const Address& sound)
{
    std::erase_if(m_askedAgain, [&](const AskedAgain& asked) { return asked.sound == sound; });
}
