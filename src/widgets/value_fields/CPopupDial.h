#pragma once

#include <QVariantAnimation>

#include "widgets/value_fields/CDial.h"

class CPopupDialChildPopup;

// A knob that opens a large copy of itself when it is pressed, if the preferences say so. The copy turns the same
// parameter and shows its value as text. It stays open while the pointer is over it.
class KV_API CPopupDial : public CDial {
    Q_OBJECT
    Q_PROPERTY(bool popup READ popup WRITE setPopup)
    Q_PROPERTY(bool circlePopup READ circlePopup WRITE setCirclePopup)
    Q_PROPERTY(QPixmap popupImage READ popupImage WRITE setPopupImage)
    Q_PROPERTY(QRect popupLabelRect READ popupLabelRect WRITE setPopupLabelRect)
    Q_PROPERTY(QColor popupLabelColor READ popupLabelColor WRITE setPopupLabelColor)
    Q_PROPERTY(QString trimLabel READ trimLabel WRITE setTrimLabel)
    Q_PROPERTY(QString replaceBefore READ replaceBefore WRITE setReplaceBefore)
    Q_PROPERTY(QString replaceAfter READ replaceAfter WRITE setReplaceAfter)

public:
    explicit CPopupDial(QWidget* parent = nullptr);
    ~CPopupDial() override;

    void connectMemAPI() override;
    void popupAction(bool open);

    bool popup() const; // Whether the large knob may open.
    bool circlePopup() const { return m_circlePopup; }
    QPixmap popupImage() const { return m_popupImage; }
    QRect popupLabelRect() const { return m_popupLabelRect; }
    QColor popupLabelColor() const { return m_popupLabelColor; }
    QString popupLabelText() const { return m_popupLabelText; }
    QString trimLabel() const { return m_trimLabel; }
    QString replaceBefore() const { return m_replaceBefore; }
    QString replaceAfter() const { return m_replaceAfter; }

    void setPopup(bool popup) { m_popup = popup; }
    // True: the large knob is round, so its corners don't belong to it.
    void setCirclePopup(bool circle) { m_circlePopup = circle; }
    // One column, with as many rows as the small knob.
    void setPopupImage(const QPixmap& image) { m_popupImage = image; }
    void setPopupLabelRect(const QRect& rect) { m_popupLabelRect = rect; } // The place of the text in the large knob.
    void setPopupLabelColor(const QColor& color) { m_popupLabelColor = color; }
    void setTrimLabel(const QString& label) { m_trimLabel = label; }
    // A pattern in the value's text that replaceAfter replaces.
    void setReplaceBefore(const QString& pattern) { m_replaceBefore = pattern; }
    void setReplaceAfter(const QString& replacement) { m_replaceAfter = replacement; }

signals:
    void popupOpened(CPopupDial* dial);
    void popupClosed(CPopupDial* dial);

public slots:
    void setPopupLabelText(const QString& text);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    bool isOpen() const;
    void showChild();
    void leaveChild();
    void bindChild();
    void unbindChild();
    void endZoom();

    bool m_popup = true;
    bool m_circlePopup = true;
    QPixmap m_popupImage;
    QRect m_popupLabelRect{0, 0, -1, -1};
    QColor m_popupLabelColor;
    QString m_popupLabelText;
    QString m_trimLabel = QStringLiteral("...");
    QString m_replaceBefore;
    QString m_replaceAfter;

    QPointer<CPopupDialChildPopup> m_child; // null until the first opening; belongs to the window
    QVariantAnimation m_zoom;
    bool m_open = false;
    bool m_pendingPress = false; // a press has opened the large knob; it turns the small one only if it becomes a drag
};
