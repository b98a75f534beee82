#include "widgets/looks/fields.h"

#include "widgets/looks/palette.h"

ValueField::ValueField(QWidget* parent) : CTextSlider(parent)
{
    setAlignment(Qt::AlignCenter);
    setForegroundColor(colour::value);
}

NumberField::NumberField(QWidget* parent) : ValueField(parent)
{
    setEditable(true);
    setFormatLabel("%.0f");
}

NoteField::NoteField(QWidget* parent) : ValueField(parent)
{
    setEditable(true);
    setEditType(editString);
    setEditStrRule("[A-G# \\-0-8]*");
    setEvaluateRemove("[ ]");
    setCaseSensitivity(Qt::CaseInsensitive);
}

NameField::NameField(QWidget* parent) : CNameEditor(parent)
{
    setFrame(false);
    setBaseColor(Qt::transparent);
    setTextColor(colour::value);
    setHighlightColor({0, 51, 153});
    setHighlightedTextColor({0, 255, 255});
    setTrancateMode(TrancateBothSpaces);
}
