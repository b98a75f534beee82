#pragma once

#include <future>
#include <vector>

#include <QString>

#include "com/api.h"

// The folder "Before Start" in the user's documents folder. Before each transfer that fetches something, the editor
// saves there all that it has: no transfer can be undone, and what the editor believes of the device is sometimes
// wrong. It also saves a copy when another sound replaces one that the user has edited. Of each cause, the 30 newest
// copies stay.
namespace BeforeStart {

enum Cause { Transfer, Choice };

// Saves the document there. Returns why that has failed, or an empty text.
KV_API QString keep(const QByteArray& document, const QString& title, Cause cause = Transfer);

KV_API bool hasCopy(const QString& path); // Returns whether the file is one of these copies.

struct Copy {
    QByteArray document;
    QString title;
    Cause cause;
};

// Saves copies in that folder. A thread does this, one copy after the other, so that the program doesn't wait for a
// slow disk. A copy that could not be saved, such as on a full disk, is tried again with the next one, and at the end.
class KV_API Writer {
public:
    ~Writer(); // Waits until all copies are saved, but not for a disk that doesn't answer.

    void write(Copy copy);
    QString faultOfLast(); // Waits for the last copy. Returns why it could not be saved, or an empty text.

private:
    struct Result {
        std::vector<Copy> unsaved;
        QString faultOfLast;
    };
    static Result saveAll(std::vector<Copy> copies);

    std::shared_future<Result> m_result; // of the last copy's thread
};

} // namespace BeforeStart
