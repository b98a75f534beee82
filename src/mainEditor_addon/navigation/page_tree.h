#pragma once

#include <map>
#include <span>

#include <QPointer>

#include "mainEditor_addon/navigation/pages.h"
#include "widgets/foundation/CBgFrame.h"

class CRadioButton;
class CSimpleNotifier;
class EffectSuperClass;
class QAbstractButton;
class Selection;
class ViewHost;
class ZebIMemAPI;

// What the navigation trees share: they make the chosen page and hand it to the window, draw a line from the tab to
// the entry, and light the page's lamps that tell what was edited.
class KV_API PageTree : public CBgFrame {
    Q_OBJECT

public:
    PageTree(QWidget* parent, ViewHost& window);
    ~PageTree() override;

    virtual void setMemAPI(ZebIMemAPI& memory);
    void refreshPages();
    void offerCopying(); // from now on, "Copy" and "Paste" are about the pages

    // What is chosen, as numbers in the window's own data. Numbers that mean nothing are ignored. What was restored
    // shows when the tree is selected.
    virtual QList<qint32> state() const = 0;
    virtual void restoreState(std::span<const qint32> state) = 0;

    bool eventFilter(QObject* watched, QEvent* event) override;

public slots:
    virtual void selected(bool on = true); // shows the tree and its page, or hides the tree
    virtual void compareMode(bool on);
    virtual void voiceMode(bool on);
    void updateEditFlag();

protected:
    void paintEvent(QPaintEvent* event) override;
    virtual void press(QAbstractButton&) {}
    virtual void preparePage(CEditor&) {} // binds the page to what is selected

    // Where the arrow keys lead from a button; null if nowhere.
    virtual QWidget* leftOf(const QWidget&) const { return nullptr; }
    virtual QWidget* rightOf(const QWidget&) const { return nullptr; }
    virtual void focusMoved(QWidget&) {}

    void selectAgain(); // shows the chosen page after the entries of the tree have changed
    void showPage(PageId page, const QWidget* tab = nullptr, const QWidget* entry = nullptr);
    CEditor* builtPage(PageId page) const;

    // Adds a button that chooses something. Pressing it also brings the pages into view.
    void addButton(QAbstractButton& button);
    static QList<CRadioButton*> buttonsIn(const QWidget& frame);
    static CRadioButton* checkedButton(const QWidget& frame);
    static int checkedIn(const QWidget& frame);
    static void checkIn(const QWidget& frame, int index);

    // The names are those of the pictures for a group that is not chosen. For the chosen group, "_on" replaces "_off".
    static QPixmap entryPicture(const char* name, bool groupChosen);
    static void setPictures(const QWidget& frame, std::span<const char* const> names, bool groupChosen);

    // The effect that the tree's effect page shows, or will show.
    int effectSelection() const;
    void restoreEffectSelection(int selection);

    ViewHost& m_window;
    const Selection& m_selection;
    ZebIMemAPI* m_memory = nullptr;
    QPointer<CEditor> m_page; // the page that the window was given last
    bool m_shown = false;
    bool m_isSelectedAgain = false; // set during selectAgain(): an open library stays
    bool m_compare = false;
    int m_effectSelection = 0;           // for the effect page, while m_effectWaits
    QList<CSimpleNotifier*> m_editFlags; // one for each of the pages' lamps

private:
    CEditor* page(PageId page);
    void discard(PageId page);
    EffectSuperClass* effectPage() const; // null until it is built
    void selectWaitingEffect();

    std::map<PageId, QPointer<CEditor>> m_pages; // the one that is shown, and those that are kept
    bool m_effectWaits = true;                   // true: m_effectSelection holds the effect; false: the page knows it
    QList<QPoint> m_line;
    QObject* const m_pageMenu;
    QObject* const m_buttonMenu;
};
