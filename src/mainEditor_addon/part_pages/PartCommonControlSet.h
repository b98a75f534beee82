#pragma once

#include <memory>
#include <vector>

#include "mainEditor_addon/page_base/CPartEditor.h"

namespace Ui {
class PartCommonControlSet;
}

// What the controllers of a part do to its sound, and which of its messages it receives.
class KV_API PartCommonControlSet : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonControlSet(ViewHost* window);
    ~PartCommonControlSet() override;

    void setPart(int part) override;
    QStringList pasteExclusions() const override;

public slots:
    void widgetShowHide() override;
    void updateMode() override;
    void updateVoiceType() override { updateInsertionParam(); }

private slots:
    void updateControlNumber();
    void updateInsertionParam();

private:
    struct ControllerSet;
    static void changedControlSource(const ControllerSet& set);

    const std::unique_ptr<Ui::PartCommonControlSet> m_ui;
    std::vector<ControllerSet> m_sets;
};
