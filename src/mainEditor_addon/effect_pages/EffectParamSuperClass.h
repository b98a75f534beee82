#pragma once

#include <memory>

#include "widgets/foundation/CBgFrame.h"

class IMemAPI;
class ZebIMemAPI;
namespace Ui {
class EffectParamSuperClass;
}

// The parameters of one effect: its type, its preset, and a dial for each parameter.
class KV_API EffectParamSuperClass : public CBgFrame {
    Q_OBJECT

public:
    ~EffectParamSuperClass() override;

    void attachMemAPI(IMemAPI* memory);

protected:
    // A block is what all names of the effect's parameters begin with.
    EffectParamSuperClass(QWidget* parent, const QString& block);

    void showPictures(const char* panel, const char* dials);

    const std::unique_ptr<Ui::EffectParamSuperClass> m_ui;
    ZebIMemAPI* m_memory = nullptr;

private:
    void bindParameterBlock(const QString& block);
};
