/*
 * Declares a page tree whose saved state is one number, the effect selection.
 */
#pragma once

#include "mainEditor_addon/navigation/page_tree.h"

// The one page of an audio input part.
class KV_API TreeADnBUS : public PageTree {
    Q_OBJECT

public:
    TreeADnBUS(QWidget* parent, ViewHost& window);

    QList<qint32> state() const override { return {effectSelection()}; }
    // Needs at least one number, as state() gives.
    void restoreState(std::span<const qint32> state) override { restoreEffectSelection(state[0]); }

public slots:
    void selected(bool on = true) override;

protected:
    void preparePage(CEditor& page) override;
};
