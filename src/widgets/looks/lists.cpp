#include "widgets/looks/lists.h"

#include <algorithm>
#include <iterator>

#include "utilities/picture.h"
#include "widgets/looks/details.h"
#include "widgets/looks/palette.h"

struct ListPictures {
    int width; // of the field
    const char* up;
    const char* down;
    const char* longList;
    const char* shortList;
};

namespace {

constexpr ListPictures allPictures[] = {
    {54, ":/img/common/cukv_pdm_arw_up_s.png", ":/img/common/cukv_pdm_arw_dow_s.png", ":/img/common/cukv_pdm_s.png",
     ":/img/common/cukv_pdm_s5.png"},
    {72, ":/img/common/cukv_pdm_arw_up_sm.png", ":/img/common/cukv_pdm_arw_dow_sm.png", ":/img/common/cukv_pdm_sm.png",
     ":/img/common/cukv_pdm_sm5.png"},
    {94, ":/img/common/cukv_pdm_arw_up_m.png", ":/img/common/cukv_pdm_arw_dow_m.png", ":/img/common/cukv_pdm_m.png",
     ":/img/common/cukv_pdm_m5.png"},
    {96, ":/img/common/cukv_pdm_arw_up_rev.png", ":/img/common/cukv_pdm_arw_dow_rev.png",
     ":/img/common/cukv_pdm_rev.png", ":/img/common/cukv_pdm_m5.png"}, // no short list has this width
    {124, ":/img/common/cukv_pdm_arw_up_l.png", ":/img/common/cukv_pdm_arw_dow_l.png", ":/img/common/cukv_pdm_l.png",
     ":/img/common/cukv_pdm_l5.png"},
};

const ListPictures& picturesFor(int width)
{
    return *std::find_if(std::begin(allPictures), std::end(allPictures) - 1,
                         [width](const ListPictures& pictures) { return pictures.width >= width; });
}

} // namespace

ValueList::ValueList(QWidget* parent) : CVPopup(parent)
{
    setFocusPolicy(Qt::ClickFocus);
    setSpinImage(picture(look::listArrowsPicture));
    setForegroundColor(colour::value);
    setPopupForegroundColor(colour::quiet);
    setOddLineColor({31, 31, 31});
    setEvenLineColor({58, 58, 58});
    setSelectForegroundColor(colour::light);
    setSelectBackgroundColor(colour::lit);
    setFocusForegroundColor(colour::light);
    setFocusBackgroundColor(colour::accent);
}

void ValueList::setGeometry(const QRect& place)
{
    CVPopup::setGeometry(place);
    const ListPictures& pictures = picturesFor(place.width());
    setSelectRect(look::listText(place.width()));
    setSpinRect(look::listArrows(place.width()));
    setTextOffset({place.width() < 60 ? 7 : 8, 1});
    setItemUpImage(picture(pictures.up));
    setItemDownImage(picture(pictures.down));
    fitOpenList(pictures);
}

void ValueList::setOpenList(const char* background, const QPoint& place)
{
    const QPixmap pixmap = picture(background);
    setPopupBackgroundPixmap(pixmap);
    setPopupGeometry({place, pixmap.deviceIndependentSize().toSize()});
}

void ValueList::fitOpenList(const ListPictures& pictures)
{
    setOpenList(pictures.longList, {-2, -78});
}

void ShortList::fitOpenList(const ListPictures& pictures)
{
    setOpenList(pictures.shortList, {-2, -30});
}

EffectTypeList::EffectTypeList(QWidget* parent) : ValueList(parent)
{
    setPopupItems(17);
    setCategorySplit(":");
    setCategoryWidth(38);
    setCategoryHSpacer(5);
    setCategorizeWidth(3);
    setCategoryTextOffset({4, 1});
    setPartitionColor({120, 120, 120});
    setCategorizeColor(colour::lit);
    setTrim(true);
    setTrimLabel(look::ellipsis);
}

void EffectTypeList::fitOpenList(const ListPictures&)
{
    setOpenList(":/img/common/cukv_pdm_ll.png", {-59, -118});
}
