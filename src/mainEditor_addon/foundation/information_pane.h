#pragma once

#include <memory>

#include <QHash>
#include <QPointer>
#include <QTimer>

#include "include/memory_interface.h"

class CLabelDisplay;
class QWidget;
class Selection;
class ZebIMemAPI;

// Tells about the control under the pointer: where its values belong, their names and the values themselves. A message
// replaces this until the pointer enters or leaves a control, and an undone step replaces everything for three seconds.
class KV_API InformationPane : public QObject {
    Q_OBJECT

public:
    explicit InformationPane(const Selection& selection);
    ~InformationPane() override;

    void setMemAPI(ZebIMemAPI& memory) { m_memory = &memory; }
    void setDisplay(CLabelDisplay& display);
    void setControlText(TMemProxy* control, const QString& text); // shown instead of the control's values
    void removeControlText(TMemProxy* control);
    void setIdleText(const QString& text);

    void showControl(TMemProxy* control);
    void showMessage(const QString& message);
    void showUndoneStep(bool undo, const QList<IMemAPI::TSingleBaseAddress>& addresses);
    void clear();
    void clearIfInside(const QWidget& page);

public slots:
    void update();
    void followControl(); // reads again which values the control is about

private:
    QString text() const;
    QString describe(const QList<IMemAPI::TSingleBaseAddress>& addresses) const;
    QString displayText(const IMemAPI::TSingleBaseAddress& address) const;
    QString controllerTargets() const;
    int controllerSource() const;
    void watch(const IMemAPI::TSingleBaseAddress& address);

    const Selection& m_selection;
    ZebIMemAPI* m_memory = nullptr;
    QPointer<CLabelDisplay> m_display;
    QHash<TMemProxy*, QString> m_controlTexts;
    QString m_idleText;
    QString m_message;
    QTimer m_undoMessageTime;

    TMemProxy* m_control = nullptr;
    QPointer<QObject> m_controlObject; // the same control; null when it is gone
    QList<IMemAPI::TSingleBaseAddress> m_addresses;
    std::unique_ptr<QObject> m_watchers;
};
