#pragma once

#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

// Multis that come with the device. The chosen one is loaded when the user closes the library with OK.
class KV_API LibraryMulti : public LibrarySuperClass {
    Q_OBJECT

public:
    explicit LibraryMulti(ViewHost& window);

    void setMemAPI(ZebIMemAPI& memory) override;
    void setPart(int, int, bool) override {}

public slots:
    void externalClose() override;
    void programChange(int item) override;

private:
    struct Multi {
        int bank;
        int number;
    };

    void keepChoice() override;

    QList<Multi> m_multis; // in the order of the list
    int m_chosen = -1;
};
