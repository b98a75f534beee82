#include "backgrounds/background_pictures.h"

#include "backgrounds/keyboard_panel.h"
#include "backgrounds/tree_page.h"
#include "backgrounds/window_page.h"
#include "controls/navigation.h"
#include "mixers/mixer_page.h"
#include "picture_file.h"

#include <QFile>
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
    if (WindowPage::closeKey(form))
        return std::make_unique<WindowPage>(form, description, strips);
    return std::make_unique<Page>(form, description, strips);
}

// Draws the row of tabs once for each tab, with this tab as the chosen one.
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

void listCaptions(const QStringList& formFiles, const QList<Strip>& strips, const QString& file)
{
    QStringList lines;
    for (const QString& formFile : formFiles) {
        const Form form(formFile);
        if (WindowPage::closeKey(form))
            continue;
        Description description(formFile.chopped(3) + ".json");
        for (const QString& name : description.pictures()) {
            description.choosePicture(name);
            const bool hasHeadings = !description.text("title").isEmpty() || !description.list("sections").isEmpty();
            if (!(hasHeadings || form.widgets().first().name == "Keyboard") || !description.list("tabs").isEmpty())
                continue;
            const Widget* frame = form.find(description.text("frame"));
            const Widget& pictured = frame ? *frame : form.widgets().first();
            const std::unique_ptr<Page> page = makePage(form, description, strips);
            drawPicture(page->size(), 1, [&](Canvas& c) { page->draw(c); });
            const auto& places = page->captionPlaces();
            for (auto i = places.begin(); i != places.end(); ++i) {
                if (frame && !frame->rect.contains(*i))
                    continue;
                const QRectF place = i->translated(-pictured.rect.topLeft());
                lines << QString("{\"%1\", \"%2\", {%3, %4, %5, %6}},\n")
                             .arg(pictured.name, i.key())
                             .arg(place.x())
                             .arg(place.y())
                             .arg(place.width())
                             .arg(place.height());
            }
        }
    }
    lines.removeDuplicates(); // most captions stand at the same place in all pictures of a page
    QFile out(file);
    if (!out.open(QFile::WriteOnly) || out.write(lines.join("").toUtf8()) < 0)
        qFatal("cannot write %s", qPrintable(file));
}
