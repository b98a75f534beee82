/*
 * Declares a page that adds only a constructor to CEditor.
 */
#pragma once

#include "mainEditor_addon/page_base/CEditor.h"

class KV_API MultiCommonMultiName : public CEditor {
    Q_OBJECT

public:
    explicit MultiCommonMultiName(ViewHost* window);
};
