#include "utilities/document.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDataStream>
#include <QDir>
#include <QFileDialog>
#include <QMessageBox>
#include <QScopedValueRollback>
#include <QVariant>

#include "utilities/dialogs.h"
#include "utilities/directories.h"
#include "utilities/edit/line_edit.h"
#include "utilities/file_replacement.h"

using namespace NS_Utilities;

namespace {

QString filterEntry(const QString& description, const QString& extension, const QString& other = {})
{
    // On some desktops, a filter for small letters doesn't find capitals.
    QString patterns = "*" + extension.toUpper() + " *" + extension.toLower();
    if (!other.isEmpty())
        patterns += " *" + other.toUpper() + " *" + other.toLower();
    return description + " (" + patterns + ")";
}

QString withSlash(const QString& directory)
{
    return directory.endsWith('/') ? directory : directory + '/';
}

QString translated(const QString& systemError)
{
    return QCoreApplication::translate("QFile", systemError.toUtf8());
}

QString failureText(const QString& path, const QString& operation, const QString& systemError)
{
    const QString text = QStringLiteral("'%1' %2 operation failed.\n").arg(path, operation);
    return systemError.isEmpty() ? text : text + translated(systemError) + '.';
}

QString unreadableText(const QFile& file)
{
    return QStringLiteral("Could not open '%1' for reading:\n%2.").arg(file.fileName(), translated(file.errorString()));
}

// Says why an open file can't be used, after a test of its data. Empty: it can.
QString faultText(const QFile& file, bool isEmpty, HRESULT tested)
{
    if (file.error() != QFileDevice::NoError)
        return unreadableText(file);
    if (isEmpty)
        return QStringLiteral("'%1' is empty.").arg(file.fileName());
    if (tested == S_OK)
        return {};
    const auto* text =
        tested == damagedDocument ? "'%1' is damaged." : "'%1' can't be read here. It holds another kind of data.";
    return QString(text).arg(file.fileName());
}

constexpr auto hashKind = QCryptographicHash::Sha1;

QByteArray hashOf(QFile& file)
{
    QCryptographicHash hash(hashKind);
    return hash.addData(&file) ? hash.result() : QByteArray();
}

} // namespace

// Names and kinds

QString TDocuSaveLoad::untitledName() const
{
    return QStringLiteral("Untitled %1").arg(untitledCounter);
}

QString TDocuSaveLoad::DSL_documentName()
{
    if (documentName.isEmpty()) {
        documentName = untitledName();
        ++untitledCounter;
    }
    return documentName;
}

// A new document's title is the name that it will get. The name isn't given yet, or each call would use up a number.
QString TDocuSaveLoad::DSL_documentTitle() const
{
    return documentName.isEmpty() ? untitledName() : QFileInfo(documentName).fileName();
}

void TDocuSaveLoad::DSL_registerExtension(const QString& extension, const QString& description, const QString& other)
{
    extensions.append(extension);
    otherExtensions.append(other);
    descriptions.append(description);
}

void TDocuSaveLoad::DSL_replaceExtension(int index, const QString& extension)
{
    if (index >= 0 && index < extensions.size())
        extensions[index] = extension;
}

QString TDocuSaveLoad::DSL_prompt() const
{
    QStringList entries;
    for (int kind = 0; kind < extensions.size(); ++kind)
        entries.append(filterEntry(descriptions[kind], extensions[kind], otherExtensions[kind]));
    return entries.join(QStringLiteral(";;"));
}

int TDocuSaveLoad::kindOfFilter(const QString& selectedFilter) const
{
    for (int kind = 0; kind < extensions.size(); ++kind)
        if (selectedFilter.contains(extensions[kind], Qt::CaseInsensitive))
            return kind;
    return 0;
}

int TDocuSaveLoad::kindOfPath(const QString& path) const
{
    const auto hasExtension = [&](const QString& extension) {
        return !extension.isEmpty() && path.endsWith(extension, Qt::CaseInsensitive);
    };
    for (int kind = 0; kind < extensions.size(); ++kind)
        if (hasExtension(extensions[kind]) || hasExtension(otherExtensions[kind]))
            return kind;
    return -1;
}

// Only the extensions of documents are replaced, since names have dots, too: "J.Bach", "Live 2.0".
int TDocuSaveLoad::DSL_appendExt(QString& path, const QString& selectedFilter)
{
    const int kind = kindOfFilter(selectedFilter);
    const QString extension = extensions.value(kind);
    const QFileInfo chosen(path);
    QString name = chosen.fileName();
    const auto endsWith = [&name](const QString& known) {
        return !known.isEmpty() && name.endsWith(known, Qt::CaseInsensitive);
    };
    // "song.k1d" has its extension already; "song.K1D" would be another file.
    if (endsWith(extension) && name.size() > extension.size())
        return kind;
    for (const QString& known : extensions + otherExtensions) {
        if (endsWith(known)) {
            name.chop(known.size());
            break;
        }
    }
    while (name.endsWith(' ') || (name.endsWith('.') && !name.endsWith("..")))
        name.chop(1);
    if (name.isEmpty()) // the file would be hidden
        name = QFileInfo(DSL_documentName()).completeBaseName();
    path = withSlash(chosen.path()) + name + extension;
    return kind;
}

QString TDocuSaveLoad::DSL_documentPath() const
{
    return QDir::isAbsolutePath(documentName) ? documentName : QString();
}

void TDocuSaveLoad::DSL_setDocumentDirty(bool isDirty)
{
    dirty = isDirty;
    DSL_tellStatus();
}

void TDocuSaveLoad::DSL_tellStatus()
{
    if (DSL_statusChanged)
        DSL_statusChanged();
}

void TDocuSaveLoad::DSL_setWorkingDirectry(const QString& path)
{
    workingDirectory.clear();
    if (!QDir::isAbsolutePath(path))
        return;
    const QString directory = QFileInfo(path).absolutePath();
    if (QDir(directory).exists())
        workingDirectory = withSlash(directory);
}

QString TDocuSaveLoad::DSL_getWorkingDirectry()
{
    if (workingDirectory.isEmpty() || !QDir(workingDirectory).exists())
        workingDirectory = withSlash(documentsFolder());
    return workingDirectory;
}

bool TDocuSaveLoad::DSL_checkFileFormat(const QString& kind, const QVariant& mark)
{
    const QStringList fields = mark.toString().split(';');
    return fields.size() >= 4 && fields[3] == kind;
}

bool TDocuSaveLoad::DSL_checkFileFormat(const float& version, const QVariant& mark)
{
    const QStringList fields = mark.toString().split(';');
    if (fields.size() < 4)
        return false;
    const float written = fields[1].toFloat();
    return static_cast<int>(written) == static_cast<int>(version) && written <= version;
}

// Dialogs

QWidget* TDocuSaveLoad::dialogParent(QWidget* parent)
{
    return parent ? parent : dynamic_cast<QWidget*>(this);
}

QString TDocuSaveLoad::dialogTitle(QWidget* parent, const QString& fallback)
{
    const QString base = parent ? parent->window()->windowTitle() : fallback;
    const QString kind = DSL_documentKind();
    if (base.isEmpty())
        return kind;
    return kind.isEmpty() ? base : base + QStringLiteral(" - %1").arg(kind);
}

void TDocuSaveLoad::tell(bool serious, QWidget* parent, const QString& text)
{
    QMessageBox(serious ? QMessageBox::Critical : QMessageBox::Warning, dialogTitle(parent, DSL_moduleName()), text,
                QMessageBox::Ok, parent)
        .exec();
}

HRESULT TDocuSaveLoad::DSL_discardCurrentDocument(QWidget* parent, int argument)
{
    parent = dialogParent(parent);
    if (!cancelPopupWidgets())
        return E_ABORT;
    acceptTypedText();
    if (!DSL_documentDirty())
        return S_OK;

    switch (ask(parent, dialogTitle(parent, QStringLiteral("Save Changes...")),
                "Save changes to " + DSL_documentName() + "?", QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel,
                QMessageBox::Yes)) {
    case QMessageBox::Yes:
        return DSL_save(parent, argument);
    case QMessageBox::No:
        DSL_setDocumentDirty(false);
        DSL_setDocumentSaved(false);
        return S_OK;
    default:
        return E_ABORT;
    }
}

// Saving

HRESULT TDocuSaveLoad::DSL_saveAs(QWidget* parent, int argument)
{
    DSL_setDocumentSaved(false);
    return DSL_save(parent, argument);
}

HRESULT TDocuSaveLoad::DSL_save(QWidget* parent, int)
{
    parent = dialogParent(parent);
    acceptTypedText();
    QString path = DSL_documentName();
    int kind = std::max(0, kindOfPath(path));
    if (!DSL_documentSaved() || !mayReplace(parent, path)) {
        const HRESULT chosen = chooseSaveFile(parent, path, kind);
        if (chosen != S_OK)
            return chosen;
    }

    FileReplacement file(path);
    if (!file.open()) {
        tell(false, parent,
             QStringLiteral("Could not open '%1' for writing:\r\n%2.").arg(path, translated(file.errorString())));
        return E_FAIL;
    }
    QByteArray content;
    QDataStream stream(&content, QIODevice::WriteOnly);
    HRESULT result = DSL_saveViaStream(stream, kind);
    if (result == S_OK && !file.commit(content))
        result = E_FAIL;
    if (result != S_OK) {
        DSL_setDocumentDirty(true);
        DSL_setDocumentSaved(false);
        tell(false, parent, failureText(path, QStringLiteral("save"), file.errorString()));
    } else if (kind == 0) {
        DSL_setFileHash(DSL_hashOf(content));
        DSL_updateDocumentStatus(path);
    }
    return result;
}

QByteArray TDocuSaveLoad::DSL_hashOf(const QByteArray& content)
{
    return QCryptographicHash::hash(content, hashKind);
}

void TDocuSaveLoad::DSL_setFileHash(const QByteArray& hash)
{
    fileHash = hash;
    hasOtherMulti = false;
    isFileMissing = false;
}

bool TDocuSaveLoad::DSL_isFileUnchanged() const
{
    QFile file(documentName);
    return file.open(QIODevice::ReadOnly) && hashOf(file) == fileHash;
}

// Asks the user before a save replaces something that is only in the file: it was changed elsewhere since it was last
// opened or saved here, or its sounds were replaced here.
bool TDocuSaveLoad::mayReplace(QWidget* parent, const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return true;
    const QByteArray present = fileHash.isEmpty() ? QByteArray() : hashOf(file);
    QString reasons;
    if (!present.isEmpty() && present != fileHash)
        reasons += "%1 has been changed elsewhere since it was last opened or saved here.\r\n";
    if (hasOtherMulti)
        reasons += "%1 may still have sounds or settings that were replaced here.\r\n";
    return reasons.isEmpty()
           || ask(parent, dialogTitle(parent, QStringLiteral("Overwrite File?")),
                  (reasons + "Do you want to overwrite it?").arg(path), QMessageBox::Yes | QMessageBox::No,
                  QMessageBox::No)
                  == QMessageBox::Yes;
}

HRESULT TDocuSaveLoad::chooseSaveFile(QWidget* parent, QString& path, int& kind)
{
    for (;;) {
        const QString proposed = DSL_getWorkingDirectry() + QFileInfo(DSL_documentName()).fileName();
        QString selectedFilter;
        path = QFileDialog::getSaveFileName(parent, QStringLiteral("Choose a filename to save under"), proposed,
                                            filterEntry(descriptions.value(0), extensions.value(0)), &selectedFilter,
                                            QFileDialog::DontConfirmOverwrite);
        if (path.isEmpty()) {
            // A document that has a file keeps it.
            if (!DSL_documentPath().isEmpty())
                DSL_setDocumentSaved(true);
            return E_ABORT;
        }
        kind = DSL_appendExt(path, selectedFilter);
        if (DSL_isCopy(path)) {
            tell(false, parent,
                 QStringLiteral("'%1' is a copy that will be deleted.\r\nPlease choose another name.").arg(path));
            continue;
        }
        DSL_setWorkingDirectry(path);

        if (!QFileInfo::exists(path))
            return S_OK;
        if (ask(parent, dialogTitle(parent, QStringLiteral("Overwrite File?")),
                QStringLiteral("A file called %1 already exists.\r\nDo you want to overwrite it?").arg(path),
                QMessageBox::Yes | QMessageBox::No, QMessageBox::No)
            != QMessageBox::Yes)
            continue;
        FileReplacement old(path);
        if (old.open())
            return S_OK;
        tell(true, parent, QStringLiteral("Document \"%1\" not saved.\n%2.").arg(path, translated(old.errorString())));
        return E_FAIL;
    }
}

// Loading

HRESULT TDocuSaveLoad::DSL_load(QWidget* parent, int argument)
{
    parent = dialogParent(parent);
    const Flags before = present();
    const HRESULT discarded = DSL_discardCurrentDocument(parent, argument);
    if (discarded != S_OK)
        return discarded;

    QString selectedFilter;
    const QString path = QFileDialog::getOpenFileName(parent, QStringLiteral("Choose a document to load"),
                                                      DSL_getWorkingDirectry(), DSL_prompt(), &selectedFilter);
    if (path.isEmpty()) {
        restore(before);
        return E_ABORT;
    }
    const int kind = kindOfPath(path);
    return read(parent, argument, path, kind < 0 ? kindOfFilter(selectedFilter) : kind, before);
}

HRESULT TDocuSaveLoad::DSL_loadFile(QWidget* parent, int argument, const QString& path)
{
    parent = dialogParent(parent);
    const Flags before = present();
    const HRESULT discarded = DSL_discardCurrentDocument(parent, argument);
    if (discarded != S_OK)
        return discarded;
    return read(parent, argument, QFileInfo(path).absoluteFilePath(), std::max(0, kindOfPath(path)), before);
}

TDocuSaveLoad::Flags TDocuSaveLoad::present()
{
    acceptTypedText();
    return {DSL_documentDirty(), DSL_documentSaved()};
}

// Restores the marks of changes. The answer "No" to saving has cleared them, but no other document was loaded.
void TDocuSaveLoad::restore(Flags before)
{
    if (DSL_documentSaved())
        return;
    DSL_setDocumentDirty(before.dirty);
    DSL_setDocumentSaved(before.saved);
}

HRESULT TDocuSaveLoad::DSL_okToLoad(QWidget* parent, int, QFile& file)
{
    if (file.open(QIODevice::ReadOnly))
        return S_OK;
    tell(true, dialogParent(parent), unreadableText(file));
    return E_FAIL;
}

HRESULT TDocuSaveLoad::DSL_loadTest(QDataStream&, int)
{
    return S_OK;
}

// Says why an open file is no document of this kind. Empty: it is one.
QString TDocuSaveLoad::findFault(QFile& file, int kind)
{
    const bool isEmpty = file.peek(1).isEmpty();
    QDataStream stream(&file);
    return faultText(file, isEmpty, isEmpty ? E_FAIL : DSL_loadTest(stream, kind));
}

void TDocuSaveLoad::DSL_tellFault(QWidget* parent, const QString& path, HRESULT tested)
{
    QFile file(path);
    if (DSL_okToLoad(parent, 0, file) < 0)
        return; // The user has already been told.
    const bool isEmpty = file.peek(1).isEmpty();
    tell(true, dialogParent(parent), faultText(file, isEmpty, tested));
}

HRESULT TDocuSaveLoad::read(QWidget* parent, int argument, QString path, int kind, Flags before)
{
    const QScopedValueRollback loading(isLoading, true);
    const bool isCopy = DSL_isCopy(path);
    if (!isCopy)
        DSL_setWorkingDirectry(path);
    QFile file(path);
    const HRESULT opened = DSL_okToLoad(parent, argument, file);
    if (opened < 0) {
        restore(before);
        return opened;
    }
    if (const QString fault = findFault(file, kind); !fault.isEmpty()) {
        restore(before);
        tell(true, parent, fault);
        return E_FAIL;
    }
    file.seek(0);

    // Timers that are due run now, while the present document is still whole. One of them saves the user's work.
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    const QByteArray hash = hashOf(file);
    file.seek(0);
    DSL_eraseCurrentDocument(kind);
    QDataStream stream(&file);
    const HRESULT result = DSL_loadViaStream(stream, kind);
    if (result != S_OK) {
        DSL_setDocumentSaved(false);
        DSL_setDocumentDirty(true);
        const QString systemError = file.error() == QFileDevice::NoError ? QString() : file.errorString();
        tell(true, parent, failureText(path, QStringLiteral("load"), systemError));
    } else if (isCopy) {
        DSL_takeCopy();
    } else if (kind == 0) {
        DSL_setFileHash(hash);
        DSL_noteUnchanged();
        DSL_updateDocumentStatus(path);
    }
    return result;
}
