#pragma once

#include <functional>

#include <QHash>
#include <QList>
#include <QObject>

#include "com/api.h"

class CPopupDial;
class QWidget;

// Lights the point of a graph that belongs to the control under the pointer. A knob that stands open in its
// large form comes before it.
//
// A page holds it as a member, not as a child: controls that go with their page still tell that the pointer leaves.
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
