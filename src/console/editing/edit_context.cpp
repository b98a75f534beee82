/*
 * Binds the proxies in a tree of windows to a part, an element or both. The context methods all
 * lead to assignEditContext(), which sends assignTree() through the tree, children before their
 * parent. For each proxy, assignProxyChannel() picks one of its address ranges and replaces the
 * channel code in it by a real channel and, where the code asks for it, a moved element or
 * parameter. An offset of -1 means that the proxy keeps what it has.
 */
#include <algorithm>

#include <QSignalBlocker>

#include "console/editing/shown_values.h"
#include "memapi/mem_proxy.h"

namespace {

// A range of a named address may have one of these codes in place of a channel. It tells which values the range has
// when a page is bound to another part or element.
enum ChannelCode : short {
    OfPart = -2,    // each part has its own
    OfElement = -3, // all parts share them, each element has its own
    OfPartAndElement = -4,
    OfPartAndBoth = -5 // the parameter moves on, too
};

// A negative offset keeps what the proxy has.
short moved(short base, int offset, short before)
{
    // With base 32, an offset of 3 gives 35. An offset of -1 has the tested bit set and gives the
    // earlier value, or 32 if that was negative, thus not yet set.
    if ((offset & 0x8000) == 0)
        return static_cast<short>(base + offset);
    return before >= 0 ? before : base;
}

bool isComplete(const TMemProxy& proxy)
{
    return proxy.element != -1 && proxy.channel != -1 && proxy.parameter != -1;
}

} // namespace

HRESULT ShownValues::assignProxyChannel(TMemProxy* proxy, int elementOffset, int parameterOffset, short channel)
{
    if (channel < -1)
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    assignServerInit(proxy);

    const std::vector<TSingleAddress>& ranges = proxy->parsedAddress.entries;
    if (!ranges.empty()) {
        // Copied now because the chosen range overwrites the proxy's own address below.
        const short elementBefore = proxy->element;
        const short parameterBefore = proxy->parameter;
        if (channel == -1)
            channel = std::max<short>(proxy->channel, 0);

        const TSingleAddress& first = ranges.front();
        // A first range that doesn't depend on the part fits any channel. Otherwise the range must
        // contain the channel: one that starts at 4 with 4 channels takes 4 to 7.
        const bool takesFirst = (first.channel >= -1 || first.channel == OfElement) && first.parameter >= 0;
        const auto range = takesFirst ? ranges.begin() : std::ranges::find_if(ranges, [&](const TSingleAddress& range) {
            return range.firstChannel <= channel && channel < range.firstChannel + range.channelCount;
        });
        if (range != ranges.end())
            static_cast<TSingleAddress&>(*proxy) = *range;

        const short code = proxy->channel;
        if (code <= OfElement && code >= OfPartAndBoth)
            proxy->element = moved(proxy->element, elementOffset, elementBefore);
        if (code == OfPartAndBoth)
            proxy->parameter = moved(proxy->parameter, parameterOffset, parameterBefore);
        // Channels count from the start of the range, so channel 6 in a range that starts at 4
        // becomes 2. What all parts share always uses the range's first channel.
        if (code == OfElement)
            proxy->channel = proxy->firstChannel;
        else if (code == OfPart || code == OfPartAndElement || code == OfPartAndBoth)
            proxy->channel = static_cast<short>(channel - proxy->firstChannel);
        if (range != ranges.end())
            proxy->attached = true;
    }
    proxy->applyConnection(channel);
    return channel >= 0 ? S_OK : E_FAIL;
}

void ShownValues::assignTree(QObject& object, int channel, int elementOffset, int parameterOffset)
{
    if (MAPI_closingDown(false) == S_OK)
        return;
    const QPointer<QObject> guard(&object);
    // A page may delete some of its windows while others are bound.
    const QList<QPointer<QObject>> children(object.children().begin(), object.children().end());
    for (const QPointer<QObject>& child : children) {
        if (child)
            assignTree(*child, channel, elementOffset, parameterOffset);
    }
    // Binding the children may have deleted this object, so the guard is asked before the cast.
    auto* proxy = guard ? dynamic_cast<TMemProxy*>(&object) : nullptr;
    if (!proxy)
        return;
    ++proxy->silentCounter;
    assignProxyChannel(proxy, elementOffset, parameterOffset, static_cast<short>(channel));
    // The binding itself can delete the proxy, too; its counter may only be touched if it is still
    // there.
    if (guard)
        --proxy->silentCounter;
}

HRESULT ShownValues::assignEditContext(QObject* root, int channel, int elementOffset, int parameterOffset)
{
    auto* proxy = dynamic_cast<TMemProxy*>(root);
    // A root with a fixed address gets that address as its only range, over all channels of its
    // element, so that it can be bound like the others. Later calls find the range and add no
    // second one.
    if (proxy && isComplete(*proxy) && proxy->parsedAddress.entries.empty()) {
        TSingleAddress range = *proxy;
        range.firstChannel = 0;
        range.channelCount = MAPI_getNumChannels(proxy->element, nullptr);
        proxy->parsedAddress.entries.push_back(range);
    }
    if (MAPI_closingDown(false) == S_OK)
        return S_OK;

    const std::lock_guard lock(*mutex());
    {
        const QSignalBlocker blocker(editorSignals());
        assignServerChannel(0, root, channel);
        assignTree(*root, channel, elementOffset, parameterOffset);
    }
    // Comes after the blocker's end, so that the editor's signals work again during this call.
    assignServerChannel(1, root, channel);
    return S_OK;
}

HRESULT ShownValues::assignElementContext(QObject* root, int element)
{
    // The element is passed as an offset to the range's element, and the channel is always 0.
    return assignEditContext(root, 0, element, -1);
}

HRESULT ShownValues::assignPartContext(QObject* root, int part)
{
    return assignEditContext(root, part, -1, -1);
}

HRESULT ShownValues::assignPartElementContext(QObject* root, int part, int element)
{
    return assignEditContext(root, part, element, -1);
}

HRESULT ShownValues::assignPartElementContext2(QObject* root, int part, int element)
{
    return assignPartElementContext(root, part, element);
}
