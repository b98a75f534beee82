#pragma once

#include <QMessageBox>
#include <QStringList>

#include "com/api.h"

// Questions to the user before sounds are replaced that may exist only once. mayReplaceOwn() returns the button that
// was clicked. The others return true after "Yes".
namespace Questions {

KV_API bool mayReplaceVoices(const QStringList& ofEditor, const QStringList& ofDevice);
KV_API bool mayReplacePartVoice(int part);
// faultOfCopy says why the copy in "Before Start" could not be saved. It is empty if the copy is there. `sending` says
// what the button "Send Mine" does. If it is empty, the question has no such button.
KV_API QMessageBox::StandardButton mayReplaceOwn(const QStringList& own, const QString& faultOfCopy,
                                                 const QString& sending = {});
// The answer of the button "Send Mine". Every desktop puts No between Yes and Apply, so neither is clicked in place
// of the other.
constexpr QMessageBox::StandardButton sendMine = QMessageBox::Apply;

} // namespace Questions
