#pragma once

#include <algorithm>
#include <array>
#include <atomic>

#include <QTimer>
#include <QWidget>

#include "widgets/foundation/bound_widget.h"

// A piano to play on and to watch. It colours the keys of the page's picture. In drum mode, a key also selects its
// element, and dragging with Shift turns the elements' switches on or off.
class KV_API CKeyboard : public BoundWidget<QWidget> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QString elementNamedAddress READ elementNamedAddress WRITE setElementNamedAddress)
    Q_PROPERTY(int noteNumMin READ noteNumMin WRITE setNoteNumMin)
    Q_PROPERTY(int noteNumMax READ noteNumMax WRITE setNoteNumMax)
    Q_PROPERTY(int velocityMin READ velocityMin WRITE setVelocityMin)
    Q_PROPERTY(int velocityMax READ velocityMax WRITE setVelocityMax)
    Q_PROPERTY(int octaveWidth READ octaveWidth WRITE setOctaveWidth)
    Q_PROPERTY(QSize whiteKeySize READ whiteKeySize WRITE setWhiteKeySize)
    Q_PROPERTY(QSize blackKeySize READ blackKeySize WRITE setBlackKeySize)
    Q_PROPERTY(QColor pushKeyColor READ pushKeyColor WRITE setPushKeyColor)
    Q_PROPERTY(QColor elementSelectKeyColor READ elementSelectKeyColor WRITE setElementSelectKeyColor)
    Q_PROPERTY(QColor elementOnKeyColor READ elementOnKeyColor WRITE setElementOnKeyColor)
    Q_PROPERTY(int elementOnKeyColorAlpha READ elementOnKeyColorAlpha WRITE setElementOnKeyColorAlpha)
    Q_PROPERTY(QColor disableKeyColor READ disableKeyColor WRITE setDisableKeyColor)
    Q_PROPERTY(int disableKeyColorAlpha READ disableKeyColorAlpha WRITE setDisableKeyColorAlpha)
    Q_PROPERTY(int drumKeyMin READ drumKeyMin WRITE setDrumKeyMin)
    Q_PROPERTY(int drumKeyMax READ drumKeyMax WRITE setDrumKeyMax)

public:
    static constexpr int NoteCount = 128;
    static constexpr int DrumKeyCount = 73;

    explicit CKeyboard(QWidget* parent = nullptr, const char* name = nullptr);

    void setNamedAddress(const QString& namedAddress) override; // The address of the elements' switches.
    void setElementNamedAddress(const QString& namedAddress);   // The address of the selected element's number.
    void connectMemAPI() override { redraw(); }
    void repaintScreenPrimitive(QPainter& painter) override;

    void setPart(int part); // Binds the switches to this part's drum keys.
    void setDrumMode(bool on);
    bool isDrumMode() const { return m_drumMode; }
    void setCompareMode(bool on) { m_compareMode = on; } // True: the user can't change the switches.
    bool isCompareMode() const { return m_compareMode; }

    // Keys are given by their notes. -1: none.
    int getKeyFromPos(const QPoint& position) const;
    int getKeyFromPosCalcWidthArea(const QPoint& position) const; // The place may be above or below the keys.
    bool checkNoteRange(int note) const { return note >= m_noteNumMin && note <= m_noteNumMax; }
    bool checkElementRange(int note) const { return note >= m_drumKeyMin && note <= m_drumKeyMax; }
    int convertNoteToElement(int note) const { return checkNoteRange(note) ? note - m_drumKeyMin : -1; }

    int limitElement(int note) const { return std::clamp(note, m_drumKeyMin, m_drumKeyMax); }
    int getKeyCodeFromNote(int note) const { return checkNoteRange(note) ? note % 12 : -1; } // 0 (C) to 11 (B).
    bool getKeyRectangles(int note, QRect& upper, QRect& lower) const; // A black key has no lower one.
    QList<bool> getNoteOnOffArray() const; // One value for each note from 0 to the last key: whether it sounds.
    int getMouseNoteState() const { return m_playedNote; } // The note that the mouse holds. -1: none.

    int getSelectElementValue() const; // The note of the selected element.
    void setSelectElementValue(int note);
    void setMouseElement(int note); // Selects the element of this note.

    int getElementOnOffStateValue(int note) const; // 1: on, 0: off, -1: no drum key.
    void setElementOnOffStateValue(int note, int value);
    void setElementOnOff(int element, bool on) { setElementOnOffStateValue(m_drumKeyMin + element, on); }
    // The states while the keyboard is bound to nothing.
    const std::array<bool, DrumKeyCount>& getElementOnOffArray() const { return m_switches; }

    QString elementNamedAddress() const { return m_elementNamedAddress; }
    int noteNumMin() const { return m_noteNumMin; }
    int noteNumMax() const { return m_noteNumMax; }
    int velocityMin() const { return m_velocityMin; }
    int velocityMax() const { return m_velocityMax; }
    int octaveWidth() const { return m_octaveWidth; }
    QSize whiteKeySize() const { return m_whiteKeySize; }
    QSize blackKeySize() const { return m_blackKeySize; }
    QColor pushKeyColor() const { return m_pushKeyColor; }
    QColor elementSelectKeyColor() const { return m_elementSelectKeyColor; }
    QColor elementSelectPlusOnColor() const { return m_elementSelectPlusOnColor; }
    QColor elementOnKeyColor() const { return m_elementOnKeyColor; }
    int elementOnKeyColorAlpha() const { return m_elementOnKeyColorAlpha; }
    QColor disableKeyColor() const { return m_disableKeyColor; }
    int disableKeyColorAlpha() const { return m_disableKeyColorAlpha; }
    int drumKeyMin() const { return m_drumKeyMin; }
    int drumKeyMax() const { return m_drumKeyMax; }

    void setNoteNumMin(int note) { m_noteNumMin = note; }
    void setNoteNumMax(int note) { m_noteNumMax = note; }
    void setVelocityMin(int velocity) { m_velocityMin = velocity; }
    void setVelocityMax(int velocity) { m_velocityMax = velocity; }
    void setOctaveWidth(int width) { m_octaveWidth = width; }
    void setWhiteKeySize(const QSize& size) { m_whiteKeySize = size; }
    void setBlackKeySize(const QSize& size) { m_blackKeySize = size; }
    void setPushKeyColor(const QColor& color) { m_pushKeyColor = color; }
    void setElementSelectKeyColor(const QColor& color) { m_elementSelectKeyColor = color; }
    // For the selected key while its switch is on.
    void setElementSelectPlusOnColor(const QColor& color) { m_elementSelectPlusOnColor = color; }
    void setElementOnKeyColor(const QColor& color) { m_elementOnKeyColor = color; }
    void setElementOnKeyColorAlpha(int alpha) { m_elementOnKeyColorAlpha = alpha; }
    void setDisableKeyColor(const QColor& color) { m_disableKeyColor = color; } // For keys without a drum sound.
    void setDisableKeyColorAlpha(int alpha) { m_disableKeyColorAlpha = alpha; }
    void setDrumKeyMin(int note) { m_drumKeyMin = note; }
    void setDrumKeyMax(int note) { m_drumKeyMax = note; }

signals:
    void keyOn(int note, int velocity);
    void keyOff(int note, int velocity);
    void elementOnOffChanged();

public slots:
    // Show a note that the device plays. Can be called on any thread.
    void receiveNoteOn(int channel, int note, int velocity);
    void receiveNoteOff(int channel, int note, int velocity);
    void allNoteOff();

    void allOnOff(bool on);
    void valueChange();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

    void playNote(int note, const QPoint& position); // Ends the note that sounds, and plays this one. -1: none.
    void startSwitching(const QPoint& position);     // Turns the key's switch.
    void switchTo(const QPoint& position);           // Gives the same state to all keys up to this position.
    void drawKey(QPainter& painter, int note, const QColor& color) const;
    void drawSwitches(QPainter& painter) const;
    void drawHeldKeys(QPainter& painter) const;

private:
    struct Key {
        QRect upper;
        QRect lower; // null for a black key
    };

    Key keyOf(int note) const;
    int hiddenWhiteKeys() const; // White keys that the first octave lacks at its left.
    int velocityAt(const QPoint& position) const;
    bool switches(const QMouseEvent& event) const; // True: this event turns switches, false: it plays.
    void requestShow();
    void showReceivedNotes();
    void selectReceivedNote();

    QString m_elementNamedAddress;
    int m_noteNumMin = 0;
    int m_noteNumMax = NoteCount - 1;
    int m_velocityMin = 0;
    int m_velocityMax = 127;
    int m_octaveWidth = 0;
    QSize m_whiteKeySize{0, 0};
    QSize m_blackKeySize{0, 0};
    QColor m_pushKeyColor = Qt::black;
    QColor m_elementSelectKeyColor = Qt::black;
    QColor m_elementSelectPlusOnColor = Qt::black;
    QColor m_elementOnKeyColor = Qt::black;
    int m_elementOnKeyColorAlpha = 255;
    QColor m_disableKeyColor = Qt::black;
    int m_disableKeyColorAlpha = 255;
    int m_drumKeyMin = 24;
    int m_drumKeyMax = m_drumKeyMin + DrumKeyCount - 1;

    bool m_drumMode = false;
    bool m_compareMode = false;
    QList<CSimpleNotifier*> m_elementSwitches; // one for each drum key
    CSimpleNotifier* m_selectedElement = nullptr;
    std::array<bool, DrumKeyCount> m_switches{};

    int m_playedNote = -1;
    bool m_switching = false;
    bool m_switchValue = false;
    QPoint m_switchedTo;

    // Written by the thread that receives the notes.
    std::array<std::atomic<bool>, NoteCount> m_heldNotes{};
    std::atomic<int> m_lastReceivedNote = -1;
    std::atomic<bool> m_showRequested = false;

    QTimer m_selectDelay;
    int m_noteToSelect = -1;
};
