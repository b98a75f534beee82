#include <gtest/gtest.h>

#include <QApplication>
#include <QDataStream>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QTest>

#include "com/system_objects.h"
#include "genericeditor/tests/host.h"
#include "utilities/menus/layer_menus.h"

namespace {

constexpr GUID testClass{0x7E57, 0, 0, {}};

class TestWindow : public QWidget, public IEditorExtensions, public layerBase {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    explicit TestWindow(IGenericEditorPluginInterface& addOn) : m_addOn(addOn) { setAttribute(Qt::WA_DeleteOnClose); }

    HRESULT Attach(IMemAPI*) override
    {
        ++attached;
        return S_OK;
    }
    HRESULT Detach() override { return S_OK; }
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override
    {
        *addOn = &m_addOn;
        return S_OK;
    }
    HRESULT SavePrivateData(QVariant& out) override
    {
        out = data;
        return S_OK;
    }
    HRESULT LoadPrivateData(const QVariant& saved) override
    {
        data = saved.toString();
        return S_OK;
    }

    const char* layerName(int& index) override { return index == 0 ? "Low_notes" : nullptr; }
    bool isLayerFolded(int) override { return false; }
    void setLayerFolded(int, bool) override {}
    void setLayerMask(unsigned int) override {}
    unsigned int layerMask() override { return 1; }
    CLayerHandler* layerHandler() override { return &m_layers; }

    QString data;
    static inline int attached = 0;

private:
    IGenericEditorPluginInterface& m_addOn;
    CLayerHandler m_layers{this};
};

struct Item {
    const char* menuPath;
    Q_UINT16 flags = TEditorDescriptor::SingleInstance;
    Q_UINT16 order = 100;
};

class TestAddOn : public ComObject<IGenericEditorPluginInterface, IID_IGenericEditorPluginInterface> {
public:
    explicit TestAddOn(std::vector<Item> items) : m_items(std::move(items)) {}
    ~TestAddOn() override { EXPECT_EQ(descriptorsOut, 0); }

    HRESULT Initialise(IMemAPI*, IClientServices*) override { return S_OK; }
    HRESULT Reserved1() override { return S_OK; }
    HRESULT Notify(int) override { return S_OK; }
    HRESULT Broadcast(int) override { return S_OK; }
    HRESULT EditorOpened(QWidget*, int) override { return S_OK; }
    int GetDescriptorCount(HRESULT*) override { return static_cast<int>(m_items.size()); }
    TEditorDescriptor* GetDescriptor(int number, HRESULT*) override
    {
        const Item& item = m_items.at(number - 1);
        auto* descriptor = new TEditorDescriptor;
        descriptor->editorClass = testClass;
        descriptor->flags = item.flags;
        descriptor->menuOrder = item.order;
        descriptor->warnWithoutRoom = false;
        if (item.menuPath)
            descriptor->menuPath = std::make_unique<QString>(item.menuPath);
        ++descriptorsOut;
        return descriptor;
    }
    TEditorDescriptor* GetMenuDescriptor(int number, HRESULT* result) override { return GetDescriptor(number, result); }
    HRESULT FreeDescriptor(TEditorDescriptor* descriptor) override
    {
        delete descriptor;
        --descriptorsOut;
        return S_OK;
    }
    QWidget* CreateEditor(int, HRESULT*) override
    {
        ++windowsMade;
        return new TestWindow(*this);
    }
    IEditorExtensions* GetEditorExtensions(QWidget* window, HRESULT*) override
    {
        return qobject_cast<IEditorExtensions*>(window);
    }

    int windowsMade = 0;
    int descriptorsOut = 0;

private:
    const std::vector<Item> m_items;
};

// An editor whose only add-on is the test's.
class EditorWith : public Editor {
public:
    explicit EditorWith(std::vector<Item> items, CompIMPInitialise* made = new CompIMPInitialise)
        : Editor(made), addOn(*new TestAddOn(std::move(items)))
    {
        AddOns& addOns = object->addOns();
        addOns.clear();
        addOns.push_back(std::make_unique<TAddOnDescriptor>());
        addOns.back()->addOn.reset(&addOn);
        show();
    }

    TestWindow* open(int item)
    {
        QWidget* opened = nullptr;
        userInterface().OpenEditor(&testClass, item, &opened, nullptr, true);
        return qobject_cast<TestWindow*>(opened);
    }
    TestWindow* find(int item)
    {
        QWidget* found = nullptr;
        userInterface().FindEditor(&testClass, item, &found);
        return qobject_cast<TestWindow*>(found);
    }

    TestAddOn& addOn;
};

QString textsOf(const QWidget& menu)
{
    QStringList texts;
    for (const QAction* action : menu.actions())
        texts.append(action->isSeparator() ? "-" : action->text());
    return texts.join(' ');
}

constexpr Q_UINT16 atStart = TEditorDescriptor::SingleInstance | TEditorDescriptor::OpenAtStart;

} // namespace

TEST(Menus, AreMadeOfWhatAddOnsOffer)
{
    EditorWith editor({{"A[/]late", TEditorDescriptor::SeparatorBefore, 300},
                       {"A[/][/]early", TEditorDescriptor::SeparatorBefore, 100},
                       {"A[/]B[/]deep", 0, 200},
                       {"A[/]also early", 0, 100},
                       {"alone", 0, 100},
                       {nullptr}});
    const auto* bar = editor.window.findChild<QMenuBar*>();
    ASSERT_TRUE(bar);
    EXPECT_EQ(textsOf(*bar), "A");
    QMenu* menu = nullptr;
    ASSERT_EQ(editor.userInterface().GetMenu("A", &menu), S_OK);
    EXPECT_EQ(textsOf(*menu), "early also early B - late") << "a path is compared as it is written";

    ASSERT_EQ(editor.userInterface().GetMenuByKey(80, &menu), S_OK);
    EXPECT_EQ(textsOf(*menu), "Close Close All -");
}

TEST(Menus, OfferTheLayersOfTheActiveWindow)
{
    EditorWith editor({{nullptr}});
    QMenu* menu = nullptr;
    ASSERT_EQ(editor.userInterface().GetMenu("&View", &menu), S_OK);
    ASSERT_TRUE(editor.open(1));
    editor.userInterface().layerMenuAboutToShow();
    EXPECT_EQ(textsOf(*menu), "Show All Fold All - Show Low-notes");
    editor.userInterface().window_closeAll(0);
    editor.userInterface().layerMenuAboutToShow();
    EXPECT_EQ(textsOf(*menu), "");
}

TEST(Windows, OpenOnceAndReturnToTheirPlace)
{
    EditorWith editor({{nullptr, atStart}, {nullptr}, {nullptr, 0}});
    EXPECT_EQ(editor.addOn.windowsMade, 1) << "only the one that opens at the start";
    TestWindow* window = editor.open(2);
    ASSERT_TRUE(window);
    EXPECT_EQ(editor.open(2), window);
    EXPECT_EQ(editor.addOn.windowsMade, 2);

    window->setGeometry(30, 40, 200, 150);
    window->setFocus();
    editor.userInterface().doCloseWindow();
    editor.settle();
    EXPECT_FALSE(editor.find(2));
    window = editor.open(2);
    ASSERT_TRUE(window);
    EXPECT_EQ(window->geometry(), QRect(30, 40, 200, 150));

    editor.userInterface().CloseEditor(window);
    editor.settle();
    editor.find(1)->setFocus();
    editor.userInterface().doCloseWindow();
    editor.settle();
    EXPECT_TRUE(editor.find(1)) << "nothing could bring the first window back";
}

TEST(Windows, HaveTheKeysWhereTheyWereWhenTheHostsWindowBecomesActiveAgain)
{
    EditorWith editor({{nullptr, atStart}});
    QLineEdit field(editor.find(1));
    QLineEdit ofTheHost(&editor.window);
    field.show();
    ofTheHost.show();
    QWidget otherProgram;
    const auto comeBackTo = [&](QWidget& focused) {
        editor.window.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&editor.window));
        focused.setFocus();
        otherProgram.show();
        otherProgram.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&otherProgram));
        editor.window.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&editor.window));
        return QApplication::focusWidget();
    };
    EXPECT_EQ(comeBackTo(field), &field);
    EXPECT_EQ(comeBackTo(ofTheHost), editor.object->container);
}

TEST(Windows, OfCommandsNeverAppear)
{
    EditorWith editor({{nullptr, atStart}, {nullptr, TEditorDescriptor::Action}});
    const int before = TestWindow::attached;
    EXPECT_FALSE(editor.open(2));
    EXPECT_EQ(TestWindow::attached, before + 1);
    editor.settle();
    EXPECT_FALSE(editor.find(2));
}

TEST(Windows, OpenWhileTheSystemHasRoom)
{
    EditorWith editor({{nullptr, atStart}, {nullptr}});
    const SystemObjects before = systemObjects();
    systemObjects().drawingObjects = systemObjects().drawingQuota - 1000 - 100;
    EXPECT_FALSE(editor.open(2));
    --systemObjects().drawingObjects;
    EXPECT_TRUE(editor.open(2));
    systemObjects() = before;
}

TEST(Windows, ComeBackWithTheProjectAndWithTheUserInterface)
{
    const std::vector<Item> items{{nullptr, atStart}, {nullptr}};
    QByteArray states;
    {
        EditorWith editor(items);
        editor.open(2)->data = "chosen part";
        editor.find(2)->setGeometry(10, 20, 300, 1);
        QDataStream out(&states, QIODevice::WriteOnly);
        EXPECT_EQ(editor.userInterface().SaveWindowStates(&out), S_OK);

        editor.hide();
        EXPECT_FALSE(editor.find(2));
        editor.show();
        ASSERT_TRUE(editor.find(2));
        EXPECT_EQ(editor.find(2)->data, "chosen part");
        EXPECT_EQ(editor.find(2)->geometry(), QRect(10, 20, 300, 100)) << "one line would be too low to be used";
    }
    EditorWith editor(items);
    QDataStream in(states);
    editor.userInterface().LoadWindowStates(&in);
    QByteArray unfinished;
    QDataStream early(&unfinished, QIODevice::WriteOnly);
    EXPECT_EQ(editor.userInterface().SaveWindowStates(&early), S_FALSE);
    editor.hide(); // before they could open
    editor.show();
    ASSERT_TRUE(editor.find(2));
    EXPECT_EQ(editor.find(2)->data, "chosen part");
    EXPECT_TRUE(editor.find(1)->isVisible());

    QByteArray nested;
    QDataStream lists(&nested, QIODevice::WriteOnly);
    for (int depth = 0; depth < 40'000; ++depth)
        lists << qint32(QMetaType::QVariantList) << qint8(false) << quint32(1);
    QDataStream damaged(nested);
    editor.userInterface().LoadWindowStates(&damaged);
    editor.settle();
    EXPECT_TRUE(editor.find(1)->isVisible());
}

TEST(Windows, OpenAgainForAHostThatCallsOnAThreadOfItsOwn)
{
    CompIMPInitialise* made = nullptr;
    callOnHostThread([&made] { made = new CompIMPInitialise; });
    EditorWith editor({{nullptr, atStart}}, made);
    for (int time = 0; time < 2; ++time) {
        callOnHostThread([&editor] { editor.hide(); });
        EXPECT_FALSE(editor.find(1));
        editor.show();
        EXPECT_TRUE(editor.find(1));
    }
}

#include "windows_test.moc"
