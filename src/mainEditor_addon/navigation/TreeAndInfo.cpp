#include "mainEditor_addon/navigation/TreeAndInfo.h"

#include "ui_TreeAndInfo.h"

TreeAndInfo::TreeAndInfo(QWidget* parent, MainEditorIEditorExtensions&) : CBgFrame(parent)
{
    Ui::TreeAndInfo().setupUi(this);
}
TreeAndInfo::~TreeAndInfo() = default;
void TreeAndInfo::setMemAPI(ZebIMemAPI&) {}
void TreeAndInfo::refreshEditors() {}
void TreeAndInfo::saveState(QDataStream&) const {}
void TreeAndInfo::restoreState(QDataStream&) {}
bool TreeAndInfo::canCopyPage() const { return false; }
bool TreeAndInfo::canPastePage() const { return false; }
void TreeAndInfo::copyPage() {}
void TreeAndInfo::pastePage() {}
COnOffButton& TreeAndInfo::editSwitch() { return *findChild<COnOffButton*>("slideScreenButton"); }
CLabelDisplay& TreeAndInfo::information() { return *findChild<CLabelDisplay*>("info"); }
void TreeAndInfo::setMultiCommon() {}
void TreeAndInfo::setPart(int) {}
void TreeAndInfo::setADnBUS(int) {}
void TreeAndInfo::compareMode(bool) {}
void TreeAndInfo::voiceMode(bool) {}
void TreeAndInfo::arpeggioLibraryOpen(bool) {}
void TreeAndInfo::waveLibraryOpen(bool, int) {}
