#pragma once

#include <QPoint>
#include <QRect>

// Where the sliders of a row stand. The margins at a slider's left and right belong to it, too.
struct SliderRowLayout {
    // The sliders that a movement from one place to another goes over.
    struct Crossing {
        int first = 0; // the first slider that it touches
        int last = -1;
        int wholeSliders = 0; // sliders that it crosses from side to side

        int touchedSliders() const { return last - first + 1; }
    };

    QPoint start; // the first slider's corner; its x is the margin
    QSize slider;
    int interval = 0;
    int count = 0;

    QRect rect(int index) const { return {start + QPoint(index * (slider.width() + interval), 0), slider}; }
    int sliderOn(const QPoint& point) const; // -1: none
    int sliderNear(const QPoint& point) const;
    Crossing crossing(const QPoint& from, const QPoint& to) const;

private:
    int domainOf(int x) const;
};
