#include <cstdio>

#include <QAbstractTextDocumentLayout>
#include <QFile>
#include <QGuiApplication>
#include <QPainter>
#include <QPdfWriter>
#include <QTextBlock>
#include <QTextDocument>
#include <QTextLayout>

// Makes a PDF document from a text in Markdown.

namespace {

constexpr int dotsPerInch = 600;

void openUp(QTextDocument& text)
{
    for (QTextBlock block = text.begin(); block.isValid(); block = block.next()) {
        QTextBlockFormat format = block.blockFormat();
        format.setLineHeight(130, QTextBlockFormat::ProportionalHeight);
        format.setTopMargin(format.headingLevel() > 1 ? 16 : 0);
        const bool goesOn = block.textList() && block.textList() == block.next().textList();
        format.setBottomMargin(goesOn ? 3 : 7);
        QTextCursor(block).setBlockFormat(format);
    }
}

// Moves a heading at the end of a page to the next one, where its text is.
void keepHeadingsWithText(QTextDocument& text)
{
    const auto pageOf = [&text](const QTextBlock& block) {
        return static_cast<int>(text.documentLayout()->blockBoundingRect(block).bottom() / text.pageSize().height());
    };
    for (QTextBlock block = text.begin(); block.next().isValid(); block = block.next()) {
        if (block.blockFormat().headingLevel() == 0 || pageOf(block) == pageOf(block.next()))
            continue;
        QTextBlockFormat format = block.blockFormat();
        format.setPageBreakPolicy(QTextFormat::PageBreak_AlwaysBefore);
        QTextCursor(block).setBlockFormat(format);
        text.markContentsDirty(0, text.characterCount()); // otherwise some blocks further down get no lines
    }
}

// Whether every block has lines. A block without lines would be missing in the manual.
bool isLaidOut(const QTextDocument& text)
{
    text.pageCount(); // lays out all pages
    for (QTextBlock block = text.begin(); block.isValid(); block = block.next()) {
        if (block.layout()->lineCount() == 0)
            return false;
    }
    return true;
}

bool write(QTextDocument& text, const QString& path)
{
    QPdfWriter writer(path);
    writer.setTitle("CORDA-UNIT KV Editor");
    writer.setResolution(dotsPerInch);
    writer.setPageSize(QPageSize(QPageSize::A4));
    writer.setPageMargins(QMarginsF(22, 20, 22, 20), QPageLayout::Millimeter);

    text.documentLayout()->setPaintDevice(&writer);
    QFont font("Roboto");
    font.setPointSizeF(10.5);
    text.setDefaultFont(font);
    openUp(text);
    const QSizeF page(writer.width(), writer.height());
    text.setPageSize(page);
    text.setDocumentMargin(0);
    keepHeadingsWithText(text);
    if (!isLaidOut(text)) {
        std::fputs("Parts of the manual would be missing.\n", stderr);
        return false;
    }

    QPainter painter;
    if (!painter.begin(&writer))
        return false;
    for (int number = 0; number < text.pageCount(); ++number) {
        if (number > 0)
            writer.newPage();
        painter.save();
        painter.translate(0, -number * page.height());
        text.drawContents(&painter, QRectF(QPointF(0, number * page.height()), page));
        painter.restore();
    }
    return painter.end();
}

} // namespace

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    QFile source(arguments.value(1));
    if (arguments.size() != 3 || !source.open(QIODevice::ReadOnly)) {
        std::fputs("make_manual TEXT.md MANUAL.pdf\n", stderr);
        return 2;
    }
    QTextDocument text;
    text.setMarkdown(QString::fromUtf8(source.readAll()));
    return write(text, arguments[2]) ? 0 : 1;
}
