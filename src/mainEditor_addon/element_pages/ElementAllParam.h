#pragma once

#include <memory>

#include <QFrame>

#include "com/api.h"

namespace Ui {
class ElementAllParam;
}

// One element's row on the page of all elements.
class KV_API ElementAllParam : public QFrame {
    Q_OBJECT

public:
    ElementAllParam(QWidget* page, int element);
    ~ElementAllParam() override;

    void showWaveLibraryMark(bool on); // while that library stands open for this element

private:
    const std::unique_ptr<Ui::ElementAllParam> m_ui;
};
