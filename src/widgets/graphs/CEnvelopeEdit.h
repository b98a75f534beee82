#pragma once

#include "widgets/graphs/CGraphEdit.h"

// An envelope of an element. Each handle is the end of a segment: its distance from the handle before it is the
// segment's time, its height the level there.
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

    // Set it after the envelope type. The last address of an amplitude envelope is the half damper switch, which
    // chooses between the two amplitude types.
    void setNamedAddress(const QString& namedAddresses) override;

    EnvType envelopeType() const { return m_envelopeType; }
    int alpha() const { return m_alpha; }
    void setEnvelopeType(EnvType type);
    void setAlpha(int alpha); // The opacity of the area between the two releases.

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
