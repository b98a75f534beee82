#pragma once

#include <functional>

#include <QLabel>

#include "mainEditor_addon/foundation/widget_filters.h"
#include "mainEditor_addon/navigation/page_tree.h"

class CPartEditor;
namespace Ui {
class TreePart;
}

// The pages of a part: those of the part as a whole, and those of each of its elements, or of the keys of a drum voice.
class KV_API TreePart : public PageTree {
    Q_OBJECT

public:
    // What was pressed last. "Copy" and "Paste" are about it.
    enum class CopyFocus { PartCommonTab, PartCommonEntry, ElementTab, ElementEntry, AllElementsTab, None };

    TreePart(QWidget* parent, ViewHost& window);
    ~TreePart() override;

    CopyFocus copyFocus() const { return m_copyFocus; }
    PageId chosenPage() const;
    int element() const; // of a drum voice: the selected key
    bool showsDrumVoice() const { return m_showsDrumVoice; }

    CPartEditor* builtPage(PageId page) const; // null if it isn't built
    void bindPage(CPartEditor& page) const;    // to the part and element, if it isn't yet
    void flashCopyFrame();                     // frames what has the copy focus for a moment

    // page_clipboard.cpp: the pages that belong to what has the copy focus
    bool canCopyPage() const;
    bool canPastePage() const; // what was copied belongs to the same pages and to the same kind of voice
    void copyPage();
    void pastePage();

    void setMemAPI(ZebIMemAPI& memory) override;
    QList<qint32> state() const override;
    void restoreState(std::span<const qint32> state) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

public slots:
    void setPart(int part);
    void selected(bool on = true) override;
    void compareMode(bool on) override;
    void voiceMode(bool on) override;
    void arpeggioLibraryOpen(bool open);
    void waveLibraryOpen(bool open, int element);
    void updateVoiceChange();
    void updateDrumKey();
    void partElementFilterSelected(bool on = true);
    void partElementAmplitudeSelected(bool on = true);

protected:
    void press(QAbstractButton& button) override;
    void preparePage(CEditor& page) override;
    QWidget* leftOf(const QWidget& button) const override;
    QWidget* rightOf(const QWidget& button) const override;
    void focusMoved(QWidget& button) override;

private:
    enum Section { PartCommon, Elements, AllElements };

    Section section() const;
    QWidget* tabOf(Section section) const;
    QWidget* entryOf(Section section) const;
    QWidget* pagesOfGroup() const; // the entries below Filter or Amplitude, if one of them is chosen
    CopyFocus focusOf(const QWidget& button) const;

    bool visitPages(const QList<PageId>& pages, const std::function<void(CPartEditor&)>& visit);

    void selectSection(Section section);
    void selectElementGroup(QAbstractButton& group);
    void checkWhatDrumVoicesHave(Section section);
    void showVoiceType(bool drum);
    void updatePictures();
    void updateSwitchCover();
    void freeze();
    void thaw();

    const std::unique_ptr<Ui::TreePart> m_ui;
    bool m_showsDrumVoice = false; // the tree has the form for drum voices; the part may have another voice by now
    CopyFocus m_copyFocus = CopyFocus::None;
    QPointer<CEditor> m_frozenPage;
    CSimpleNotifier* m_drumKey = nullptr;
    CSimpleNotifier* m_voiceChange = nullptr;
    QLabel m_switchCover{this}; // covers the element switches while a compare runs
    KeyBlock m_keyBlock;
};
