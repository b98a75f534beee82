#pragma once

#include "widgets/buttons/CRadioButton.h"

// The button at the left end of a mixer's strip, which selects what the strip stands for. It has a lamp for edited
// sounds and one for received notes. All buttons of a mixer are its children, so that only one of them is checked.
class KV_API CMixerPartSelect : public CRadioButton {
    Q_OBJECT

public:
    // A click beside the strip's controls presses the button, too.
    CMixerPartSelect(QWidget* mixer, QWidget* strip, const QString& label, const QString& pictureName,
                     const QPoint& position);

    void setEditFlagImage(const QString& pictureName);
    void clearNoteOn();
    void takeNotes(const CMixerPartSelect& other) { m_heldNotes = other.m_heldNotes; }
    bool isNoteLampLit() const { return m_heldNotes > 0 || m_afterglow.isActive(); }

public slots:
    void setEditFlag(bool edited = true);
    void setNoteOn(bool on);
    void compareMode(bool on); // shows the button above the veil of a compare

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    const QString m_label;
    const QPixmap m_picture;
    const QPixmap m_noteLamp;
    QPixmap m_editLamp;
    bool m_edited = false;
    int m_heldNotes = 0;
    QTimer m_afterglow; // keeps the lamp lit for a moment, so that short notes are seen
};
