#pragma once

#include "widgets/value_fields/CVPopup.h"

struct ListPictures;

// Shows the name of a value, and opens the list of all names. There are pictures for lists that are 54, 72, 94, 96 or
// 124 pixels wide.
class KV_API ValueList : public CVPopup {
public:
    explicit ValueList(QWidget* parent);

    // Also sets all that depends on the width. Forms call it before they set what is special about a list.
    void setGeometry(const QRect& place);

protected:
    virtual void fitOpenList(const ListPictures& pictures);
    void setOpenList(const char* background, const QPoint& place); // The list has the size of its background.
};

// Opens a list with five rows, for few values.
class KV_API ShortList : public ValueList {
public:
    using ValueList::ValueList;

protected:
    void fitOpenList(const ListPictures& pictures) override;
};

// Opens a list of effects, with their categories at its left. It is 124 pixels wide.
class KV_API EffectTypeList : public ValueList {
public:
    explicit EffectTypeList(QWidget* parent);

protected:
    void fitOpenList(const ListPictures& pictures) override;
};
