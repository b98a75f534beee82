#pragma once

#include <span>

#include <QWidget>

#include "widgets/equalizer/eq_response.h"
#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/cursor_strip.h"

// Shows the response of an equaliser and, in colours, that of each band. Dragging the handle of a band sets
// its frequency and gain, with Shift only the one towards which the drag began; with Alt it sets the Q.
class KV_API CEqCurve : public BoundWidget<QWidget> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QPixmap pixmap READ pixmap WRITE setPixmap)
    Q_PROPERTY(QPixmap handleImage READ handleImage WRITE setHandleImage)
    Q_PROPERTY(int nHandleImages READ nHandleImages WRITE setnHandleImages)
    Q_PROPERTY(QPixmap crossLrCursorPixmap READ crossLrCursorPixmap WRITE setCrossLrCursorPixmap)
    Q_PROPERTY(QPixmap crossUpDownCursorPixmap READ crossUpDownCursorPixmap WRITE setCrossUpDownCursorPixmap)
    Q_PROPERTY(QPixmap upDownCursorPixmap READ upDownCursorPixmap WRITE setUpDownCursorPixmap)
    Q_PROPERTY(QPixmap crossCursorPixmap READ crossCursorPixmap WRITE setCrossCursorPixmap)
    Q_PROPERTY(int crossLrCursorPixmapCount READ crossLrCursorPixmapCount WRITE setCrossLrCursorPixmapCount)
    Q_PROPERTY(int crossUpDownCursorPixmapCount READ crossUpDownCursorPixmapCount WRITE setCrossUpDownCursorPixmapCount)
    Q_PROPERTY(int upDownCursorPixmapCount READ upDownCursorPixmapCount WRITE setUpDownCursorPixmapCount)
    Q_PROPERTY(int crossCursorPixmapCount READ crossCursorPixmapCount WRITE setCrossCursorPixmapCount)
    Q_PROPERTY(int bandCount READ bandCount WRITE setBandCount)
    Q_PROPERTY(int gainMin READ gainMin WRITE setGainMin)
    Q_PROPERTY(int gainMax READ gainMax WRITE setGainMax)
    Q_PROPERTY(int realgainMin READ realgainMin WRITE setRealgainMin)
    Q_PROPERTY(int realgainMax READ realgainMax WRITE setRealgainMax)
    Q_PROPERTY(QRect graphArea READ graphArea WRITE setGraphArea)
    Q_PROPERTY(double ratioValue READ ratioValue WRITE setRatioValue)

public:
    void setNamedAddress(const QString& namedAddresses) override;
    void connectMemAPI() override { redraw(); }
    QList<IMemAPI::TSingleAddress*> getAddressList() override;
    void polish() override { setFixedSize(size()); }
    void repaintScreenPrimitive(QPainter& painter) override;
    QSize sizeHint() const override { return m_pixmap.deviceIndependentSize().toSize(); }

    void setSpotlight(int band); // Highlights the handle of a band. -1: none.
    int getCurrentBand() const { return m_currentBand; }

    // A band's values with their limits. Parameters that it does not have are 0.
    struct BAND_DATA {
        int frequency, gain, q;
        int frequencyMin, frequencyMax;
        int gainMin, gainMax;
        int qMin, qMax;
    };
    BAND_DATA getBandData(int band) const;
    int getFreqParameter(int band) const { return getBandData(band).frequency; }
    int getGainParameter(int band) const { return getBandData(band).gain; }
    int getQParameter(int band) const { return getBandData(band).q; }
    int getFreqMinParameter(int band) const { return getBandData(band).frequencyMin; }
    int getFreqMaxParameter(int band) const { return getBandData(band).frequencyMax; }
    int getGainMinParameter(int band) const { return getBandData(band).gainMin; }
    int getGainMaxParameter(int band) const { return getBandData(band).gainMax; }
    int getQMinParameter(int band) const { return getBandData(band).qMin; }
    int getQMaxParameter(int band) const { return getBandData(band).qMax; }
    int getGainDefaultParameter(int band) const;
    void setFreqParameter(int band, int value) { setParameter(this->band(band).frequency, value); }
    void setGainParameter(int band, int value) { setParameter(this->band(band).gain, value); }
    void setQParameter(int band, int value) { setParameter(this->band(band).q, value); }
    static void setDefaultParameter(CSimpleNotifier* parameter);

    SEqBands getEqData() const;           // The data that the curve is drawn from.
    void setEqData(const SEqBands& data); // Sets all that has no parameter.
    // The colours of the curves: one for each band while it is dragged, white, and those that setOnColorList() has
    // added. The whole response has the last one.
    QList<QColor> getOnColorList() const;
    void setOnColorList(const QList<QColor>& further);
    void setCursorState(const QCursor& cursor) { setCursor(cursor); } // Lasts until a handle is reached or left.

    QPixmap pixmap() const { return m_pixmap; }
    QPixmap handleImage() const { return m_handleImage; }
    int nHandleImages() const { return m_handleImages; }
    QPixmap crossLrCursorPixmap() const { return m_frequencyCursor.strip; }
    QPixmap crossUpDownCursorPixmap() const { return m_gainCursor.strip; }
    QPixmap upDownCursorPixmap() const { return m_qCursor.strip; }
    QPixmap crossCursorPixmap() const { return m_crossCursor.strip; }
    int crossLrCursorPixmapCount() const { return m_frequencyCursor.count; }
    int crossUpDownCursorPixmapCount() const { return m_gainCursor.count; }
    int upDownCursorPixmapCount() const { return m_qCursor.count; }
    int crossCursorPixmapCount() const { return m_crossCursor.count; }
    int bandCount() const { return m_bandCount; }
    int gainMin() const { return m_gainMin; }
    int gainMax() const { return m_gainMax; }
    int realgainMin() const { return m_realGainMin; }
    int realgainMax() const { return m_realGainMax; }
    QRect graphArea() const { return m_graphArea; }
    double ratioValue() const { return m_ratioValue; }

    void setPixmap(const QPixmap& background) { m_pixmap = background; }
    void setHandleImage(const QPixmap& image) { m_handleImage = image; } // Two rows for each band: normal, highlighted.
    void setnHandleImages(int pairs) { m_handleImages = pairs; }

    // The cursors of the drags. Each picture has a row for every case: the handle can move both ways, only down from
    // the maximum, or only up from the minimum. The picture of the cross has a row for each set of directions.
    void setCrossLrCursorPixmap(const QPixmap& pixmap) { m_frequencyCursor.strip = pixmap; }
    void setCrossUpDownCursorPixmap(const QPixmap& pixmap) { m_gainCursor.strip = pixmap; }
    void setUpDownCursorPixmap(const QPixmap& pixmap) { m_qCursor.strip = pixmap; }
    void setCrossCursorPixmap(const QPixmap& pixmap) { m_crossCursor.strip = pixmap; }
    void setCrossLrCursorPixmapCount(int rows) { m_frequencyCursor.count = rows; }
    void setCrossUpDownCursorPixmapCount(int rows) { m_gainCursor.count = rows; }
    void setUpDownCursorPixmapCount(int rows) { m_qCursor.count = rows; }
    void setCrossCursorPixmapCount(int rows) { m_crossCursor.count = rows; }

    void setBandCount(int count) { m_bandCount = count; }
    void setGainMin(int gain) { m_gainMin = gain; } // The graph's lower edge, counted from the default.
    void setGainMax(int gain) { m_gainMax = gain; }
    void setRealgainMin(int gain) { m_realGainMin = gain; } // The lowest value of a drag, counted from the default.
    void setRealgainMax(int gain) { m_realGainMax = gain; }
    void setGraphArea(const QRect& area) { m_graphArea = area; }
    // How many frequency steps of eq_response.h one step of a frequency parameter is.
    void setRatioValue(double stepsPerValue) { m_ratioValue = stepsPerValue; }

public slots:
    void forceUpdateRecalc() { redraw(); }

signals:
    void requestUpdateRecalc();   // Asks to draw the curve anew. Changes that come together are drawn once.
    void mouseOnHandle(int band); // Comes only while there is no spotlight. -1: no handle.

protected:
    struct Colors {
        QColor normal;
        QColor dragged;
    };

    struct Band {
        CSimpleNotifier* frequency = nullptr;
        CSimpleNotifier* gain = nullptr;
        CSimpleNotifier* q = nullptr;
        CSimpleNotifier* shape = nullptr;
    };

    struct Range {
        int minimum = 0;
        int maximum = 0;
    };

    static constexpr double FineGainStep = 0.375; // in dB, in the equalisers of parts and elements

    // qIndexes: one for each value of a Q parameter.
    CEqCurve(QWidget* parent, const char* name, const QList<Colors>& colors, std::span<const Q_UINT8> qIndexes,
             double decibelsPerGain);

    virtual QList<Band> bandsOf(const QList<CSimpleNotifier*>& parameters) const = 0; // Leaves out incomplete bands.
    virtual EqShape shapeOf(int band) const = 0;       // EqNone: the band is not in use. Only an EqPeak has a Q.
    EqShape givenShape(int band, EqShape usual) const; // The shape from setEqData(), else the usual one.
    virtual Range frequencyRange(int band) const { return rangeOf(m_bands[band].frequency); }
    virtual void drawResponse(QPainter& painter) const;
    void drawFlatLine(QPainter& painter, int gain) const;

    // For parameters in the order Q, frequency, gain, frequency, gain and so on.
    static QList<Band> bandsWithCommonQ(const QList<CSimpleNotifier*>& parameters);

    Band band(int number) const { return m_bands.value(number); } // An unknown band has no parameters.
    static int valueOf(const CSimpleNotifier* parameter);         // 0 for null.
    static void setParameter(CSimpleNotifier* parameter, int value);

    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void enterEvent(QEnterEvent* event) override { QWidget::enterEvent(event); } // Shows no information: handles do.
    void leaveEvent(QEvent* event) override;

private:
    enum class Drag { None, FrequencyOrGain, Frequency, Gain, FrequencyAndGain, Q };

    bool hasRoom() const { return m_graphArea.width() >= 2 && m_gainMax > m_gainMin; }
    int usedBands() const; // 0 while there is nothing to show, or no room for it.
    SEqBand responseOf(int band) const;
    void drawCurve(QPainter& painter, const SEqBands& bands, const QColor& color) const;
    void drawHandles(QPainter& painter) const;

    static Range rangeOf(const CSimpleNotifier* parameter);
    Range gainRange() const;

    double pixelsPerStep() const; // For one step of the response's frequencies.
    double pixelsPerGain() const;
    double heightOf(double gain) const; // The y of this gain.
    QPointF placeOf(int band) const;
    QRect handleRect(int band) const;
    int bandAt(const QPoint& position) const; // -1: no handle.

    void setCurrentBand(int band);
    void setDrag(Drag drag);
    void dragTo(const QPoint& position);
    QCursor dragCursor() const;
    void showCursor();

    const QList<Colors> m_colors; // one for each band
    QList<QColor> m_furtherColors;
    const std::span<const Q_UINT8> m_qIndexes;
    const double m_decibelsPerGain; // for one step of a gain parameter
    QList<CSimpleNotifier*> m_parameters;
    QList<Band> m_bands;
    SEqBands m_eqData; // what has no parameter

    QPixmap m_pixmap;
    QPixmap m_handleImage;
    int m_handleImages = 1;
    CursorStrip m_frequencyCursor;
    CursorStrip m_gainCursor;
    CursorStrip m_qCursor;
    CursorStrip m_crossCursor;
    int m_bandCount = 0;
    int m_gainMin = 0;
    int m_gainMax = 0;
    int m_realGainMin = 0;
    int m_realGainMax = 0;
    QRect m_graphArea;
    double m_ratioValue = 1;

    int m_currentBand = -1; // the band under the pointer, or the dragged one
    int m_spotlight = -1;
    Drag m_drag = Drag::None;
    QPoint m_pressPoint;
    QPointF m_grabOffset; // from the band's place to the press
    int m_qAtPress = 0;
};
