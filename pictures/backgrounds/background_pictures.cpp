#include "backgrounds/background_pictures.h"

#include "backgrounds/keyboard_panel.h"
#include "backgrounds/tree_page.h"
#include "controls/navigation.h"
#include "mixers/mixer_page.h"
#include "picture_file.h"

#include <QJsonArray>
#include <memory>

namespace {

std::unique_ptr<Page> makePage(const Form& form, const Description& description, const QList<Strip>& strips)
{
    const QString name = form.widgets().first().name;
    if (name == "Keyboard")
        return std::make_unique<KeyboardPanel>(form, description, strips);
    if (name.startsWith("Tree"))
        return std::make_unique<TreePage>(form, description, strips);
    if (name.startsWith("Mixer"))
        return std::make_unique<MixerPage>(form, description, strips);
    return std::make_unique<Page>(form, description, strips);
}

/** One band for every tab, in which this tab is the chosen one. */
void drawTabs(Canvas& c, const Form& form, const Widget& frame, const QJsonArray& names)
{
    QList<QRectF> tabs;
    for (const Widget& w : form.widgets())
        if (w.parent == frame.name)
            tabs << w.rect.translated(-frame.rect.topLeft());
    for (int chosen = 0; chosen < tabs.size(); ++chosen)
        for (int i = 0; i < tabs.size(); ++i)
            control::tab(c, tabs[i].translated(0, chosen * frame.rect.height()).adjusted(1, 1, -1, -1),
                         names[i].toString(), true, i == chosen);
}

} // namespace

void drawBackgrounds(const QString& formFile, const QList<Strip>& strips, const QString& directory)
{
    Form form(formFile);
    Description description(formFile.chopped(3) + ".json");
    addMixerStrips(form, description, formFile);
    for (const QString& name : description.pictures()) {
        description.choosePicture(name);
        const Widget* frame = form.find(description.text("frame"));
        const QJsonArray tabs = description.list("tabs");
        QRectF area = frame ? frame->rect : QRectF(QPointF(0, 0), form.size());
        if (!tabs.isEmpty()) {
            savePicture(directory + '/' + name, QSizeF(area.width(), area.height() * tabs.size()),
                        [&](Canvas& c) { drawTabs(c, form, *frame, tabs); });
            continue;
        }
        const std::unique_ptr<Page> page = makePage(form, description, strips);
        savePicture(directory + '/' + name, frame ? area.size() : page->size(), [&](Canvas& c) {
            c.p.translate(-area.topLeft());
            page->draw(c);
        });
    }
}
