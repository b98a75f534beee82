#pragma once

#include <array>
#include <memory>

#include "widgets/foundation/CBgFrame.h"

class CLabelDisplay;
class COnOffButton;
class ViewHost;
class PageTree;
class Selection;
class TreePart;
class ZebIMemAPI;
namespace Ui {
class TreeAndInfo;
}

// The navigation pane: the switch between mixer and pages, the tree of pages for what is selected, and the
// information about the control under the pointer. The trees make the pages and hand them to the window.
class KV_API TreeAndInfo : public CBgFrame {
    Q_OBJECT

public:
    TreeAndInfo(QWidget* parent, const Selection& selection, ViewHost& window);
    ~TreeAndInfo() override;

    void setMemAPI(ZebIMemAPI& memory);
    void refreshEditors();

    // The tree that is shown, and what is chosen in each tree, as thirteen numbers of 32 bits. They are a part of the
    // window's data in the project.
    void saveState(QDataStream& stream) const;
    void restoreState(QDataStream& stream);

    // Copying and pasting the page that is shown.
    bool canCopyPage() const;
    bool canPastePage() const;
    void copyPage();
    void pastePage();

    COnOffButton& editSwitch(); // checked: pages are shown
    CLabelDisplay& information();

public slots:
    void setMultiCommon();
    void setPart(int part);
    void setADnBUS();
    void compareMode(bool on);
    void voiceMode(bool on);
    void arpeggioLibraryOpen(bool open);
    void waveLibraryOpen(bool open, int element = -1);
    void showInformation(bool on); // stores the choice in the preferences, too

private:
    enum Tree { MultiCommonTree, PartTree, AudioInputTree, NoTree }; // as saved

    void followSelection();
    void showTree(Tree tree);
    void selectTree();

    const Selection& m_selection;
    ZebIMemAPI* m_memory = nullptr;
    const std::unique_ptr<Ui::TreeAndInfo> m_ui;
    TreePart* m_part;
    std::array<PageTree*, 3> m_trees;
    Tree m_shown = NoTree;
};
