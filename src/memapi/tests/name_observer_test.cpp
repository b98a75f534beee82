#include <QCoreApplication>
#include <QLineEdit>
#include <gtest/gtest.h>

#include "memapi/name_observer.h"
#include "support/fake_memory_interface.h"

namespace {

class NameEdit : public QLineEdit {
    Q_OBJECT

signals:
    void acceptEdit();
    void abortEdit();
};

// A name of 16 characters, with a parameter before and one behind it.
struct Name : testing::Test {
    Name()
    {
        for (const char* parameter : {"a/before", "a/name1", "a/name2", "a/name3", "a/name4", "a/behind"})
            memory.add(parameter, {0, 0, 0x41420043});
    }

    std::vector<unsigned int> values()
    {
        std::vector<unsigned int> result;
        for (short parameter = 0; parameter < 6; ++parameter)
            result.push_back(memory.MAPI_getIndParam(0, parameter, 0, false, nullptr));
        return result;
    }

    FakeMemoryInterface memory;
    NameEdit edit;
};

} // namespace

TEST_F(Name, IsReadUpToAZeroInEachValue)
{
    TNameObserver* observer = TNameObserver::CreateAndConnect(&edit, "a/name1", true);
    memory.bind(&edit);
    EXPECT_EQ(observer->getName(), "ABABABAB");
    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(edit.text(), "ABABABAB");

    memory.setValue("a/name4", 0x5AE90000);
    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(edit.text(), QString::fromUtf8("ABABABZé"));
}

TEST_F(Name, IsWrittenFourCharactersToAValue)
{
    TNameObserver::CreateAndConnect(&edit, "a/name1", true);
    memory.bind(&edit);
    QCoreApplication::sendPostedEvents();

    edit.setText("Grand");
    emit edit.acceptEdit();
    EXPECT_EQ(values(),
              (std::vector<unsigned int>{0x41420043, 0x4772616E, 0x64202020, 0x20202020, 0x20202020, 0x41420043}));
    edit.setText("other");
    emit edit.abortEdit();
    QCoreApplication::sendPostedEvents();
    EXPECT_EQ(edit.text(), "Grand           ");
}

TEST_F(Name, KeepsToItsOwnValues)
{
    TNameObserver* observer = TNameObserver::CreateAndConnect(&edit, "a/name1", false);
    memory.bind(&edit);
    observer->setLongName(QString::fromUtf8("P€anoforte"));
    EXPECT_EQ(values(),
              (std::vector<unsigned int>{0x41420043, 0x5000616E, 0x41420043, 0x41420043, 0x41420043, 0x41420043}));

    TNameObserver longObserver(nullptr, "a/name1", 0, 16);
    memory.bind(&longObserver);
    memory.writes.clear();
    longObserver.setShortName("Pad");
    EXPECT_TRUE(memory.writes.empty());
}

#include "name_observer_test.moc"
