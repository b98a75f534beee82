#include "support/form_checks.h"

#include <set>

#include <gtest/gtest.h>

#include <QDirIterator>
#include <QRegularExpression>
#include <QWidget>

#include "include/memory_interface.h"
#include "utilities/film_strip.h"

namespace {

// Returns the size of the picture that the control shows. A strip has one row for each state.
QSize pictureSize(const QWidget& control)
{
    const auto strip = control.property("combinedImage").value<QPixmap>();
    if (strip.isNull()) {
        const auto background = control.property("backgroundPixmap").value<QPixmap>();
        const int tabStates = control.objectName() == "selectArpBackground" ? 5 : 1; // the page shows one tab at a time
        return FilmStrip(background, 1, tabStates).frameSize();
    }
    const auto count = [&](const char* name) { return std::max(control.property(name).toInt(), 1); };
    const int states = control.inherits("CSpinButton") ? 3 : count("nSubImages");
    return FilmStrip(strip, count("nImageCategories"), states).frameSize();
}

// Returns what must differ between two controls of a form. A dial and its field share a value, radio buttons choose
// different values, and a mixer shows only one of two controls, according to its width.
QStringList bindingOf(const QWidget& control)
{
    QStringList binding{control.metaObject()->className()};
    for (const char* name : {"namedAddress", "onValue", "shownWide"})
        binding.append(control.property(name).toString());
    return binding;
}

} // namespace

void checkForm(const QWidget& form)
{
    const QPixmap background = form.property("backgroundPixmap").value<QPixmap>();
    EXPECT_TRUE(background.isNull() || background.deviceIndependentSize().toSize() == form.size());
    std::set<QStringList> bindings;
    for (const QWidget* control : form.findChildren<QWidget*>()) {
        const bool isBound = !control->property("namedAddress").toString().isEmpty();
        EXPECT_TRUE(!isBound || bindings.insert(bindingOf(*control)).second)
            << control->objectName().toStdString() << " is bound to the value of another control";
        const QSize picture = pictureSize(*control);
        EXPECT_EQ(picture.boundedTo(control->size()), picture)
            << control->objectName().toStdString() << " shows only a corner of its picture";
        // A widget without a name belongs to another control.
        EXPECT_TRUE(control->objectName().isEmpty() || control->parentWidget()->rect().contains(control->geometry()))
            << control->objectName().toStdString() << " is cut off";
    }
}

void checkNamedValues(const QWidget& form, IMemAPI& memory)
{
    for (const QWidget* control : form.findChildren<QWidget*>()) {
        for (const char* property :
             {"namedAddress", "lowAddress", "highAddress", "elementNamedAddress", "undoNamedAddressList"}) {
            for (const QString& name : control->property(property).toString().split(';', Qt::SkipEmptyParts)) {
                IMemAPI::TCompleteAddress address;
                EXPECT_EQ(memory.MAPI_parse(address, &name), S_OK)
                    << control->objectName().toStdString() << " names " << name.toStdString();
            }
        }
    }
}

void checkNamedPictures(const QString& folder)
{
    static const QRegularExpression name(":/img/[A-Za-z0-9_/]+");
    int count = 0;
    QDirIterator files(folder, {"*.ui", "*.cpp", "*.h"}, QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext()) {
        QFile file(files.next());
        if (file.fileName().contains("/tests/") || !file.open(QIODevice::ReadOnly))
            continue;
        auto names = name.globalMatch(QString::fromUtf8(file.readAll()));
        for (; names.hasNext(); ++count) {
            const QString picture = names.next().captured();
            for (const char* ending : {".pixels", "@2x.pixels"})
                EXPECT_TRUE(QFile::exists(picture + ending))
                    << (picture + ending).toStdString() << " in " << file.fileName().toStdString();
        }
    }
    EXPECT_GT(count, 0) << "nothing is checked in " << folder.toStdString();
}
