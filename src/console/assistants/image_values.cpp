/*
 * Finds single values or whole blocks of a model tree in an image and compares, copies or rewrites
 * them there. Everything rests on placeInImage(), which adds the place of the block in the tree to
 * the place of the value in its block. The images must have the layout of the tree that the leaf
 * belongs to, because nothing here checks their size.
 */
#include "console/assistants/image_values.h"

#include <algorithm>

#include "system_service/model_tree/model_part.h"

namespace {

constexpr unsigned all = ModelSrv::ModelPartIndex_All;

// An image holds the children of each node one behind the other.
qsizetype placeOf(const ModelSrv::ModelPart& block)
{
    const ModelSrv::ModelPart* parent = block.getParentNode();
    if (!parent)
        return 0;
    qsizetype place = placeOf(*parent);
    // Sums up the siblings ahead of the block: with sizes of 40 and 8 bytes before it, the child
    // with id 2 begins 48 bytes behind the start of its parent.
    for (unsigned before = 0; before < block.getId(); ++before)
        place += parent->getChildPart(before)->getImageSize(all);
    return place;
}

} // namespace

qsizetype placeInImage(const TMemLeaf& value)
{
    const auto* first = static_cast<const char*>(value.node->getMemory(all));
    return placeOf(*value.node) + (static_cast<const char*>(value.node->getMemory(value.index)) - first);
}

void copyImageValue(const TMemLeaf& value, const QByteArray& from, QByteArray& to)
{
    const qsizetype place = placeInImage(value);
    std::copy_n(from.begin() + place, value.node->getMemorySize(value.index), to.begin() + place);
}

bool isSameInImages(const TMemLeaf& value, const QByteArray& one, const QByteArray& other)
{
    const qsizetype place = placeInImage(value);
    return std::equal(one.begin() + place, one.begin() + place + value.node->getMemorySize(value.index),
                      other.begin() + place);
}

std::vector<TMemLeaf> changedValues(ModelSrv::ModelPart& block, const QByteArray& before, const QByteArray& after)
{
    // Ends the search at a block without differences, so only branches that hold a change are
    // walked through.
    if (isSameInImages({&block, -1}, before, after))
        return {};
    std::vector<TMemLeaf> changed;
    std::vector<unsigned> children;
    block.getChildIds(children);
    for (const unsigned id : children) {
        const std::vector<TMemLeaf> inside = changedValues(*block.getChildPart(id), before, after);
        changed.insert(changed.end(), inside.begin(), inside.end());
    }
    // Only blocks without children are compared value by value; the others report through their
    // children.
    for (int index = 0; children.empty() && index < int(block.getElementSum()); ++index) {
        if (!isSameInImages({&block, index}, before, after))
            changed.push_back({&block, index});
    }
    return changed;
}

std::string imageText(const TMemLeaf& value, const QByteArray& image)
{
    const char* text = image.constData() + placeInImage(value);
    // A name that fills its field has no zero at the end, so the search for one must stop at the
    // size.
    return QByteArray(text, qstrnlen(text, value.node->getMemorySize(value.index))).trimmed().toStdString();
}

void setImageText(const TMemLeaf& value, std::string_view text, QByteArray& image)
{
    const std::size_t size = value.node->getMemorySize(value.index);
    const auto place = image.begin() + placeInImage(value);
    // Clears the whole field first, so that nothing of a longer old name remains. One byte stays
    // zero: a field of 20 takes 19 characters.
    std::fill_n(place, size, '\0');
    std::copy_n(text.begin(), std::min(text.size(), size - 1), place);
}
