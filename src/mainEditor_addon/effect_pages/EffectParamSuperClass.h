#pragma once

#include <array>
#include <memory>

#include <QPointer>
#include <QTimer>

#include "mainEditor_addon/effect_pages/effect_editors.h"
#include "widgets/foundation/CBgFrame.h"

class CExpress;
class CPopupDial;
class CTextSlider;
class IMemAPI;
class ZebIMemAPI;
namespace Ui {
class EffectParamSuperClass;
}

// The parameters of one effect: its type, its preset, and the effect's own front panel, or a dial for each parameter.
class KV_API EffectParamSuperClass : public CBgFrame {
    Q_OBJECT

public:
    ~EffectParamSuperClass() override;

    void attachMemAPI(IMemAPI* memory);

protected:
    // "block" is the beginning that the names of all the effect's parameters share.
    EffectParamSuperClass(QWidget* parent, const QString& block, const EffectEditors& editors);

    void showPictures(const char* panel, const char* dials);
    void bindTo(int part, int element); // for insertion effects, the element is the block: 0 is A, 1 is B
    virtual void bindAddOnEditor(QWidget& editor);

    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

    const std::unique_ptr<Ui::EffectParamSuperClass> m_ui;
    ZebIMemAPI* m_memory = nullptr;

private slots:
    void typeChangeStart();
    void typeChangeRequest();

private:
    struct Parameter {
        CExpress* title;
        CPopupDial* dial;
        CTextSlider* text;
    };

    void bindParameterBlock(const QString& block);
    void refreshLater(int milliseconds);
    void refreshEffectEditor();
    QWidget* openAddOnEditor() const;
    void closeAddOnEditor();
    void showAddOnEditor();
    void showDials();

    std::array<Parameter, 16> m_parameters;
    const EffectEditors m_effectEditors;
    QPointer<QWidget> m_addOnEditor; // exists only while the panel is visible
    QTimer m_refreshTimer;
};
