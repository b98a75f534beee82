#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CEditor.h"

class CVPopup;

namespace Ui {
class MultiCommonControllerAssign;
}

// The page that says for each of the device's controllers what control change it sends.
class KV_API MultiCommonControllerAssign : public CEditor {
    Q_OBJECT

public:
    explicit MultiCommonControllerAssign(ViewHost* window);
    ~MultiCommonControllerAssign() override;

    void setMemAPI(IMemAPI* memory) override;

private:
    static void fillControlLabels(CVPopup& list);

    const std::unique_ptr<Ui::MultiCommonControllerAssign> m_ui;
};
