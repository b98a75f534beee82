#pragma once

#include <QPoint>
#include <QRect>

// Where the sliders of a row stand. Each one owns the margin on its left and right too.
struct SliderRowLayout {
    // What a movement from one place to another goes over.
    struct Crossing {
        int first = 0; // slider that it touches
        int last = -1;
        int wholeSliders = 0; // neither began nor ended on

        int touchedSliders() const { return last - first + 1; }
    };

    QPoint start; // the first slider's corner; its x is the margin
    QSize slider;
    int interval = 0;
    int count = 0;

    QRect rect(int index) const { return {start + QPoint(index * (slider.width() + interval), 0), slider}; }
    int sliderOn(const QPoint& point) const; // -1 when there is none
    int sliderNear(const QPoint& point) const;
    Crossing crossing(const QPoint& from, const QPoint& to) const;

private:
    int domainOf(int x) const;
};
