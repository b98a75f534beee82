#pragma once

#include "widgets/graphs/CGraphEdit.h"

// An envelope of an element: each handle is the end of a segment, as far to the right as the segment takes
// time and as high as the level it leads to.
class KV_API CEnvelopeEdit : public CGraphEdit {
    Q_OBJECT
    Q_PROPERTY(EnvType envelopeType READ envelopeType WRITE setEnvelopeType)
    Q_PROPERTY(int alpha READ alpha WRITE setAlpha)

public:
    enum EnvType {
        kPitchEG = 0,
        kAmplitudeEG = 1,
        kAmplitudeHalfDamperEG = 2, // with a second release for a half pressed damper pedal
        kFilterEG = 3,
        kDrumAmplitudeEG = 4,
    };
    Q_ENUM(EnvType)

    explicit CEnvelopeEdit(QWidget* parent = nullptr, const char* name = nullptr);

    // Comes after the envelope type. That of an amplitude envelope ends with the half damper switch, by which
    // the graph chooses between the two amplitude types.
    void setNamedAddress(const QString& namedAddresses) override;

    EnvType envelopeType() const { return m_envelopeType; }
    int alpha() const { return m_alpha; }
    void setEnvelopeType(EnvType type);
    void setAlpha(int alpha); // of the area between the two releases

public slots:
    void setAmplituedKind(int halfDamper);

protected:
    QList<Source> handleSources() const override;
    void UpdatePoints(PointList& points) override;
    void DrawLines(QPainter& painter, const PointList& points) override;

private:
    bool isAmplitude() const { return m_envelopeType == kAmplitudeEG || m_envelopeType == kAmplitudeHalfDamperEG; }
    bool startsAtLevel() const { return m_envelopeType == kPitchEG || m_envelopeType == kFilterEG; }
    void drawHalfDamper(QPainter& painter, const QPointF& sustainEnd, const QPointF& release,
                        const QPointF& halfDamperRelease);

    EnvType m_envelopeType = kFilterEG;
    int m_alpha = 0;
    CSimpleNotifier* m_halfDamper = nullptr;
};
