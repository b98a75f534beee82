#pragma once

#include <functional>

#include <QHash>
#include <QList>
#include <QObject>

#include "com/api.h"

class CPopupDial;
class QWidget;

// Lights the point of a graph that belongs to the control under the pointer. While a knob is open in its large form,
// its point is lit instead.
//
// Make it a member of the page, not a child object. Then it is gone before the page's controls are deleted, which still
// send events.
class KV_API Spotlight : public QObject {
    Q_OBJECT

public:
    explicit Spotlight(std::function<void(int)> show) : m_show(std::move(show)) {} // a point; -1 is none

    void add(int point, CPopupDial* dial, QWidget* valueText);

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void watch(int point, QWidget* control);
    void enter(QList<QObject*>& controls, QObject* control);
    void leave(QList<QObject*>& controls, QObject* control);
    void update();

    std::function<void(int)> m_show;
    int m_point = -1;
    QHash<QObject*, int> m_points;
    QList<QObject*> m_hovered; // the latest last
    QList<QObject*> m_open;
};
