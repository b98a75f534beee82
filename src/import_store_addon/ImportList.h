#pragma once

#include <array>
#include <memory>
#include <string>

#include <QList>
#include <QWidget>

#include "com/api.h"
#include "com/fixed_types.h"

class CLibraryList;
class LibraryListControls;
class ZebIMemAPI;
namespace Ui {
class importList;
}

// A voice of the file that is listed.
struct ImportEntry {
    unsigned int key = 0; // its content number in the file
    int bank = 0;
    int program = 0;
    QString name = {};
    std::string text = {}; // with the categories in front, as the voice is stored
};

// The voices of a file, by their banks or by their categories. They can be dragged to the user banks.
class KV_API ImportList : public QWidget {
    Q_OBJECT

public:
    enum View { ByBank, ByCategory };

    ImportList(QWidget* parent, ZebIMemAPI& memory);
    ~ImportList() override;

    // A failure tells why, as TDocuSaveLoad::DSL_loadTest does; the list is empty then.
    HRESULT loadFile(const QString& path);

    void setViewMode(View view);
    View viewMode() const { return m_view; }
    CLibraryList& currentView() const { return *m_views[m_view]; }
    const ImportEntry* entry(int index) const; // of the current view; null when there is none

signals:
    void clickCategory(); // The user wants to see the list by categories.
    void clickBank();
    void selectChanged();

public slots:
    void search(const QString& text);
    void dragVoice();
    void allOpen();
    void allClose();
    void doCategory() { emit clickCategory(); }
    void doBank() { emit clickBank(); }

private:
    void addVoice(unsigned int key, const std::string& text);

    ZebIMemAPI& m_memory;
    const std::unique_ptr<Ui::importList> m_form;
    std::array<CLibraryList*, 2> m_views;
    std::array<QList<ImportEntry>, 2> m_entries; // by the items of the views
    View m_view = ByBank;
    LibraryListControls* m_controls;
};
