#pragma once

#include "mainEditor_addon/navigation/page_tree.h"

namespace Ui {
class TreeMultiCommon;
}

// The pages of what all parts share: global settings and, in multi mode, the multi itself.
class KV_API TreeMultiCommon : public PageTree {
    Q_OBJECT

public:
    TreeMultiCommon(QWidget* parent, ViewHost& window);
    ~TreeMultiCommon() override;

    QList<qint32> state() const override;
    void restoreState(std::span<const qint32> state) override;

public slots:
    void selected(bool on = true) override;
    void voiceMode(bool on) override;

protected:
    void press(QAbstractButton& button) override;
    QWidget* leftOf(const QWidget& button) const override;
    QWidget* rightOf(const QWidget& button) const override;

private:
    enum Group { GlobalSettings, MultiCommon };

    Group group() const;
    void selectGroup(Group group);

    const std::unique_ptr<Ui::TreeMultiCommon> m_ui;
};
