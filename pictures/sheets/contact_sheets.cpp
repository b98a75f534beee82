#include "sheets/contact_sheets.h"

#include "backgrounds/description.h"
#include "form.h"
#include "picture_file.h"
#include "sheets/stand_ins.h"

#include <QDir>
#include <QFileInfo>
#include <QJsonArray>

void drawContactSheets(const QString& formFile, const QList<Strip>& strips, const QString& sampleFile,
                       const QString& pictures, const QString& directory)
{
    const Form form(formFile);
    const SampleValues values(sampleFile);
    Description description(formFile.chopped(3) + ".json");
    QDir().mkpath(directory);
    for (const QString& name : description.pictures()) {
        description.choosePicture(name);
        if (!description.text("frame").isEmpty())
            continue;
        QStringList absent;
        for (const char* list : {"absent", "asleep"})
            for (const QJsonValue& object : description.list(list))
                if (const Widget* w = form.find(object.toString()); w && !w->has("backgroundPixmap"))
                    absent << w->name;
        for (int scale : {1, 2}) {
            StandIns controls(strips, values, pictures, scale);
            const QImage background(pictures + '/' + name + (scale == 2 ? "@2x.png" : ".png"));
            const QImage sheet = drawPicture(form.size(), scale, [&](Canvas& c) {
                c.p.drawImage(QRectF(QPointF(0, 0), form.size()), background);
                for (const Widget& w : form.widgets())
                    if (!form.isWithin(w, absent))
                        controls.draw(c, w);
            });
            const QString file = QString("%1/%2-%3x.png").arg(directory, QFileInfo(name).fileName()).arg(scale);
            if (!sheet.save(file))
                qFatal("cannot write %s", qPrintable(file));
        }
    }
}
