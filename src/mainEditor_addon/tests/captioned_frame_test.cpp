/*
 * Checks that the caption painted above a control gets lighter while the control is hidden, both
 * on the page and in a panel stacked into it. The fixture grabs the pixels above a control and
 * reports the darkest. The test hides one control at a time and looks at the captions of the
 * others as well.
 */
#include <gtest/gtest.h>

#include "mainEditor_addon/effect_pages/EffectElementOut.h"

#include "ui_EffectSuperClass.h"

namespace {

// A page with a panel that has sends, too, under the same names.
struct Captions : testing::Test {
    Captions()
    {
        form.setupUi(&page);
        form.stackElementOut->addWidget(panel);
        page.show();
        QCoreApplication::processEvents();
    }

    int darkestInkAbove(const QWidget& control)
    {
        // The patch starts 10 pixels above the control and is 8 high, so it ends 2 pixels short of
        // the control, whose own pixels stay out of it.
        const QPoint corner = control.mapTo(&page, QPoint(3, -10));
        const QImage caption = page.grab(QRect(corner, QSize(17, 8))).toImage();
        int darkest = 255;
        for (int y = 0; y < caption.height(); ++y)
            for (int x = 0; x < caption.width(); ++x)
                darkest = std::min(darkest, qGray(caption.pixel(x, y)));
        return darkest;
    }

    CaptionedFrame page;
    Ui::EffectSuperClass form;
    EffectElementOutDrum* const panel = new EffectElementOutDrum;
};

} // namespace

TEST_F(Captions, AreSofterWhileTheirControlIsHiddenWhereverItStands)
{
    QWidget* const controls[] = {panel->findChild<QWidget*>("dialReverbSend"), form.dialReverbSend,
                                 form.dialInsReverbSend};
    for (const bool drums : {true, false}) {
        form.drumEffectBackground->setVisible(drums);
        for (QWidget* hidden : controls) {
            if (hidden == form.dialInsReverbSend && !drums)
                continue; // only the background of drum voices names it
            hidden->hide();
            QCoreApplication::processEvents();
            for (const QWidget* control : controls) {
                if (!drums && control == form.dialInsReverbSend)
                    continue;
                // Works both ways: the hidden control's caption must stay lighter than 70, and the
                // others must still have ink of 70 or darker.
                EXPECT_EQ(darkestInkAbove(*control) > 70, control == hidden)
                    << control->parent()->objectName().toStdString() << ' ' << control->objectName().toStdString();
            }
            hidden->show();
        }
    }
}
