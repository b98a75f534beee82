/*
 * Puts finished pictures together into sheets. For each form, it reads the description beside it,
 * goes through the pictures named there, and draws the controls over the background with StandIns.
 * After the forms, each strip folder gets a sheet of its own. The pictures are read from disk, so
 * they must have been drawn before.
 */
#include "sheets/contact_sheets.h"

#include "backgrounds/description.h"
#include "form.h"
#include "mixers/mixer_page.h"
#include "picture_file.h"
#include "sheets/stand_ins.h"
#include "sheets/strip_sheets.h"

#include <QDir>
#include <QFileInfo>
#include <QJsonArray>

namespace {

void drawFormSheets(const QString& formFile, const QList<Strip>& strips, const SampleValues& values,
                    const QString& pictures, const QString& directory)
{
    Form form(formFile);
    // Replaces an ending of three characters: "a.ui" leads to "a.json".
    Description description(formFile.chopped(3) + ".json");
    addMixerStrips(form, description, formFile);
    for (const QString& name : description.pictures()) {
        // The choice comes first, because the texts, lists and plates read below are those of the
        // chosen picture.
        description.choosePicture(name);
        if (!description.text("frame").isEmpty())
            continue;
        // A frame that is absent from all pictures of the form has a picture of its own, which is shown here.
        const bool hidesFrames = description.isOwn("absent");
        // Collects the widgets to leave out. Names that the form does not know are passed over. A
        // frame with a pixmap stays in unless the picture has its own "absent" list.
        QStringList absent;
        for (const char* list : {"absent", "asleep"})
            for (const QJsonValue& object : description.list(list))
                if (const Widget* w = form.find(object.toString());
                    w && (hidesFrames || !(w->type == "CBgFrame" && w->has("backgroundPixmap"))))
                    absent << w->name;
        for (int scale : {1, 2}) {
            const QImage background(pictures + '/' + name + (scale == 2 ? "@2x.png" : ".png"));
            // Back from pixels to page units: a background 1600 pixels wide at scale 2 is 800
            // wide, so the form's coordinates fit at both scales.
            const QSizeF size = QSizeF(background.size()) / scale;
            // Made anew for each scale, since it keeps loaded images under the strip's name alone.
            StandIns controls(strips, values, pictures, scale, size.width());
            const QImage sheet = drawPicture(size, scale, [&](Canvas& c) {
                c.p.drawImage(QRectF(QPointF(0, 0), size), background);
                for (const Widget& w : form.widgets())
                    if (!form.isWithin(w, absent))
                        controls.draw(c, w);
                // The numbers come last, so that they lie on top of the background and the
                // controls.
                for (const SelectPlate& plate : selectPlates(form, description))
                    c.text(Type::Value, plate.rect.adjusted(0, 0, -2, 0), plate.label, colour::light, Qt::AlignHCenter);
            });
            // Drops the folder of the picture: "x/main" at scale 2 becomes "main-2x.png".
            const QString file = QString("%1/%2-%3x.png").arg(directory, QFileInfo(name).fileName()).arg(scale);
            if (!sheet.save(file))
                qFatal("cannot write %s", qPrintable(file));
        }
    }
}

} // namespace

void drawContactSheets(const QStringList& formFiles, const QList<Strip>& strips, const QString& sampleFile,
                       const QString& pictures, const QString& directory)
{
    const SampleValues values(sampleFile);
    // Saving an image does not create folders, so the directory has to exist before the first
    // sheet.
    QDir().mkpath(directory);
    for (const QString& formFile : formFiles)
        drawFormSheets(formFile, strips, values, pictures, directory);
    // A set, because many strips may share a folder and one call draws them all.
    QSet<QString> folders;
    for (const Strip& strip : strips)
        folders << strip.folder();
    for (const QString& folder : folders)
        drawStripSheet(strips, folder, pictures, directory);
}
