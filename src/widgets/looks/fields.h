#pragma once

#include "widgets/value_fields/CNameEditor.h"
#include "widgets/value_fields/CTextSlider.h"

// Shows a value as text.
class KV_API ValueField : public CTextSlider {
public:
    explicit ValueField(QWidget* parent);
};

// Shows a number, which the user can also type. It has decimals only if the form sets another formatLabel.
class KV_API NumberField : public ValueField {
public:
    explicit NumberField(QWidget* parent);
};

// Shows the name of a key, such as "C#3", which the user can also type.
class KV_API NoteField : public ValueField {
public:
    explicit NoteField(QWidget* parent);
};

// Shows a name that the user can change.
class KV_API NameField : public CNameEditor {
public:
    explicit NameField(QWidget* parent);
};
