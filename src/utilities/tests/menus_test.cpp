#include "utilities/menus/layer_menus.h"

#include <cmath>

#include <QAction>
#include <QApplication>
#include <QContextMenuEvent>
#include <QMenu>
#include <QMouseEvent>
#include <QPainter>
#include <QPointer>
#include <QStyleOptionMenuItem>
#include <QTimer>
#include <QWidget>

#include <gtest/gtest.h>

#include "support/wait_until.h"
#include "utilities/menus/event_filter.h"
#include "utilities/menus/menu_style.h"

namespace {

class KeyMenu : public CEventFilter {
public:
    explicit KeyMenu(QWidget& owner) : CEventFilter(owner, &owner) {}

    void fillMenu(QMenu& menu, const QPoint&) override
    {
        for (const char* entry : {"Initialize", "Copy"})
            connect(menu.addAction(entry), &QAction::triggered, this, [this, entry] { chosen += entry; });
    }

    QStringList chosen;
};

class LayeredWindow : public QWidget, public layerBase {
public:
    explicit LayeredWindow(QList<QByteArray> names = {}) : handler(this), names(std::move(names)) { name = "mixer"; }

    const char* layerName(int& index) override { return index < names.size() ? names[index].constData() : nullptr; }
    bool isLayerFolded(int index) override { return !(mask >> index & 1); }
    void setLayerFolded(int index, bool folded) override { mask = folded ? mask & ~(1u << index) : mask | 1u << index; }
    void setLayerMask(unsigned int shown) override { mask = shown; }
    unsigned int layerMask() override { return mask; }
    CLayerHandler* layerHandler() override { return &handler; }

    CLayerHandler handler;
    QList<QByteArray> names;
    unsigned int mask = 0b10;
};

} // namespace

TEST(LayerMenu, ShowsAndFoldsLayers)
{
    LayeredWindow window({"main_part", "effects"});
    QMenu menu;
    ASSERT_TRUE(window.handler.populateLayerMenu(&menu, &window));
    const auto entries = menu.actions(); // Show All, Fold All, separator, layers
    ASSERT_EQ(entries.size(), 5);
    EXPECT_EQ(entries[3]->text(), "Show main-part");
    EXPECT_FALSE(entries[3]->isChecked());
    EXPECT_TRUE(entries[4]->isChecked());

    entries[3]->trigger();
    EXPECT_EQ(window.mask, 0b11u);
    entries[1]->trigger();
    EXPECT_EQ(window.mask, 0u);
    entries[0]->trigger();
    EXPECT_EQ(window.mask, 0xFFFFFFFFu);
}

TEST(LayerMenu, OffersNothingWithoutLayers)
{
    LayeredWindow window;
    QMenu menu;
    EXPECT_FALSE(window.handler.populateLayerMenu(&menu, &window));
    EXPECT_FALSE(menu.actions()[0]->isEnabled());
    EXPECT_FALSE(menu.actions()[1]->isEnabled());
    EXPECT_FALSE(window.handler.executeLayerMenu(&window, {}));
}

TEST(LayerMenu, RemembersTheDefaultLayering)
{
    LayeredWindow window({"a", "b", "c"});
    window.handler.applyDefaultLayering(&window);
    EXPECT_EQ(window.mask, 0b10u);
    window.mask = 0b101;
    QMetaObject::invokeMethod(&window.handler, "setDefault");
    window.mask = 0;
    window.handler.applyDefaultLayering(&window);
    EXPECT_EQ(window.mask, 0b101u);
}

TEST(LayerData, KnowsCollapsibleLayers)
{
    QWidget fixed, folding;
    folding.setObjectName("folding");
    CLayerData layers;
    layers.appendUILayer(&fixed, false, "fixed");
    layers.appendUILayer(nullptr, true, "none");
    layers.appendUILayer(&folding, true, nullptr);
    EXPECT_EQ(layers.getLayerNames(), QStringList({"fixed", "folding"}));
    EXPECT_EQ(layers.getCollapsibleMask(), 0b10u);
}

// A hand that clicks moves a little, or is on its way already.
TEST(ContextMenu, TakesTheClickThatOpensItForNoChoice)
{
    QWidget key;
    key.resize(200, 200);
    key.show();
    auto& filter = *new KeyMenu(key);
    key.installEventFilter(&filter);
    const QPoint place = key.mapToGlobal(QPoint(50, 50));
    const struct {
        QPoint way; // of the first click
        bool isQuick;
        Qt::MouseButton next;
        QEvent::Type nextPress;
        const char* chosen;
    } rows[] = {{{4, 4}, true, Qt::NoButton, QEvent::None, ""},
                {{4, 4}, false, Qt::NoButton, QEvent::None, ""},
                {{4, 4}, true, Qt::RightButton, QEvent::MouseButtonPress, "Initialize"},
                {{4, 4}, true, Qt::LeftButton, QEvent::MouseButtonPress, "Initialize"},
                {{4, 4}, true, Qt::RightButton, QEvent::MouseButtonDblClick, ""},
                {{4, 30}, true, Qt::NoButton, QEvent::None, ""},
                {{4, 30}, true, Qt::RightButton, QEvent::MouseButtonDblClick, ""},
                {{4, 30}, false, Qt::NoButton, QEvent::None, "Copy"}};
    constexpr int longerThanAClick = 310; // ms
    for (const auto& [way, isQuick, next, nextPress, chosen] : rows) {
        QCursor::setPos(place);
        QTimer::singleShot(0, &key, [&, way = way, isQuick = isQuick, next = next, nextPress = nextPress] {
            const QPointer<QWidget> menu = QApplication::activePopupWidget();
            ASSERT_TRUE(menu);
            const auto send = [&](QEvent::Type type, const QPoint& position, Qt::MouseButton button) {
                const bool isMove = type == QEvent::MouseMove;
                const bool isRelease = type == QEvent::MouseButtonRelease;
                QMouseEvent event(type, menu->mapFromGlobal(position), position, isMove ? Qt::NoButton : button,
                                  isRelease ? Qt::NoButton : button, {});
                QApplication::sendEvent(menu, &event);
            };
            for (int step = 1; step <= 8; ++step)
                send(QEvent::MouseMove, place + way * step / 8, Qt::RightButton);
            if (!isQuick)
                letPass(longerThanAClick);
            send(QEvent::MouseButtonRelease, place + way, Qt::RightButton);
            if (next != Qt::NoButton) {
                letPass(longerThanAClick);
                send(nextPress, place + way, next);
                send(QEvent::MouseButtonRelease, place + way, next);
            }
            if (menu)
                menu->close();
        });
        QContextMenuEvent click(QContextMenuEvent::Mouse, key.mapFromGlobal(place), place);
        QApplication::sendEvent(&key, &click);
        EXPECT_EQ(std::exchange(filter.chosen, {}).join(',').toStdString(), chosen)
            << way.y() << " " << isQuick << " " << next << " " << nextPress;
    }
}

TEST(MenuStyle, ShowsTheStateOfAnEntry)
{
    const QStyle::State enabled = QStyle::State_Enabled;
    const QRgb off = qRgb(0x32, 0x32, 0x32);
    const QRgb on = qRgb(0x32, 0xF9, 0xFA);
    const struct {
        QStyle::State state;
        bool checked;
        QRgb background;
        QRgb check;
    } cases[] = {
        {enabled, false, qRgb(51, 51, 51), off},
        {enabled | QStyle::State_Selected, true, qRgb(3, 148, 208), on},
        {enabled | QStyle::State_Selected | QStyle::State_Sunken, false, qRgb(255, 102, 0), on},
        {QStyle::State_Selected, false, qRgb(102, 102, 102), off},
    };
    const CMenuStyle style;
    QStyleOptionMenuItem item;
    item.rect = QRect(0, 0, 100, 21);
    item.menuItemType = QStyleOptionMenuItem::Normal;
    item.checkType = QStyleOptionMenuItem::NonExclusive;
    for (const auto& [state, checked, background, check] : cases) {
        item.state = state;
        item.checked = checked;
        QImage image(100, 21, QImage::Format_RGB32);
        QPainter painter(&image);
        style.drawControl(QStyle::CE_MenuItem, &item, &painter, nullptr);
        painter.end();
        EXPECT_EQ(image.pixel(50, 10), background);
        EXPECT_EQ(image.pixel(0, 10), qRgb(51, 51, 51));
        EXPECT_EQ(image.pixel(9 + 4, 10), check);
    }
}

// As the usual measure of contrast has it: 1 for equal colours, 21 for black and white.
static double contrast(QRgb a, QRgb b)
{
    const auto luminance = [](QRgb colour) {
        const auto linear = [](int value) { return std::pow(value / 255.0, 2.2); };
        return 0.2126 * linear(qRed(colour)) + 0.7152 * linear(qGreen(colour)) + 0.0722 * linear(qBlue(colour));
    };
    const auto [darker, lighter] = std::minmax({luminance(a), luminance(b)});
    return (lighter + 0.05) / (darker + 0.05);
}

TEST(MenuStyle, EntriesThatCannotBeChosenAreReadableAndQuieter)
{
    const CMenuStyle style;
    const auto textContrast = [&style](QStyle::State state) {
        QStyleOptionMenuItem item;
        item.rect = QRect(0, 0, 100, 40);
        item.menuItemType = QStyleOptionMenuItem::Normal;
        item.state = state;
        item.text = "HHH";
        item.font.setPixelSize(30); // its strokes are wider than a pixel
        QImage image(100, 40, QImage::Format_RGB32);
        QPainter painter(&image);
        style.drawControl(QStyle::CE_MenuItem, &item, &painter, nullptr);
        painter.end();
        double most = 1;
        for (int x = 2; x < 97; ++x)
            most = std::max(most, contrast(image.pixel(x, 15), image.pixel(4, 5)));
        return most;
    };
    EXPECT_GT(textContrast({}), 4);
    EXPECT_GT(textContrast(QStyle::State_Selected), 4);
    EXPECT_GT(textContrast(QStyle::State_Enabled), 2 * textContrast({}));
}
