#pragma once

#include "mainEditor_addon/page_base/CElementEditor.h"

// Stands in for a page that is still to come, of whatever kind.
class KV_API ComingPage : public CElementEditor {
    Q_OBJECT

public:
    ComingPage(MainEditorIEditorExtensions* window, const QString& title);

    void repaintScreenPrimitive(QPainter& painter) override;

private:
    const QString m_title;
};
