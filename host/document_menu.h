#pragma once

class EditorComponent;
class QWidget;

// Puts New, Open, Save and Save As in front of the editor's own File menu, and Quit behind it.
void addDocumentMenu(QWidget& window, EditorComponent& editor);
