#pragma once

#include "mainEditor_addon/page_base/CPartEditor.h"

// The settings of a part as a whole.
class KV_API PartCommonGeneral : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonGeneral(MainEditorIEditorExtensions* window);
};
