#pragma once

#include <memory>

#include "widgets/foundation/CBgFrame.h"

class COnOffButton;
class IMemAPI;
namespace Ui {
class EffectPartInsertion;
}

// A part's two insertion effects, A and B, and how they are connected.
class KV_API EffectPartInsertion : public CBgFrame {
    Q_OBJECT

public:
    explicit EffectPartInsertion(QWidget* parent = nullptr);
    ~EffectPartInsertion() override;

    // The buttons that choose the effect whose parameters the page shows. They are shown and hidden with this panel,
    // even when they lie on the page itself.
    COnOffButton& selectorA() const;
    COnOffButton& selectorB() const;

    void fillTypeLabels(IMemAPI* memory, int part);
    void setVisible(bool visible) override;

signals:
    void connectTypeChanged(int type);

private:
    const std::unique_ptr<Ui::EffectPartInsertion> m_ui;
};
