#pragma once

#include "backgrounds/captions.h"
#include "backgrounds/description.h"

// The background of a form: titles, lines, windows, outlines and captions.
class Page {
public:
    Page(const Form& form, const Description& description, const QList<Strip>& strips);
    virtual ~Page() = default;

    void draw(Canvas& c);
    QSizeF size() const { return m_size; }
    // The places of the controls' captions, by object name. They are known after the page was drawn.
    const QMap<QString, QRectF>& captionPlaces() const { return m_captionPlaces; }

protected:
    // Draws titles and lines, below everything else.
    virtual void drawGround(Canvas& c);
    virtual void drawHead(Canvas& c);
    virtual void drawPlace(Canvas& c, const Widget& w);
    virtual void drawScales(Canvas& c);

    const Widget& widget(const QString& name) const;
    bool isShown(const Widget& w) const;

    Form m_form;
    Description m_description;
    Places m_places;
    Occupied m_occupied{{}};

private:
    void drawSections(Canvas& c);
    void drawPlaces(Canvas& c);
    void drawOctave(Canvas& c);
    void drawHeadings(Canvas& c);
    void drawHeading(Canvas& c, const Widget& w, const QString& text);
    void drawCaptions(Canvas& c);
    void checkCaptions() const;

    QStringList m_absent;
    QMap<QString, QRectF> m_captionPlaces;
    QSizeF m_size;
};
