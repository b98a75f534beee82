#include "genericeditor/add_ons.h"

#include "utilities/directories.h"

AddOns discoverAddOns(const QString& folder)
{
    using Factory = IGenericEditorPluginInterface* (*)();
    QDir directory(folder);
    QStringList files;
    NS_Utilities::enumDirectory(directory, files, true);
    AddOns addOns;
    for (const QString& file : files) {
        if (!file.endsWith(QLatin1String(".so"), Qt::CaseInsensitive))
            continue;
        auto library = std::make_unique<QLibrary>(file);
        const auto factory = reinterpret_cast<Factory>(library->resolve("zeb_factory"));
        IGenericEditorPluginInterface* addOn = factory ? factory() : nullptr;
        if (addOn) {
            addOns.push_back(std::make_unique<TAddOnDescriptor>());
            *addOns.back() = {
                {}, std::move(library), ComPtr<IGenericEditorPluginInterface>(addOn), QFileInfo(file).dir()};
        } else {
            qWarning("The editor goes on without %s: %s", qUtf8Printable(file),
                     factory ? "it gives no add-on." : qUtf8Printable(library->errorString()));
        }
    }
    return addOns;
}

AddOnItem::AddOnItem(IGenericEditorPluginInterface& addOn, int number, bool fromMenu)
    : m_descriptor(fromMenu ? addOn.GetMenuDescriptor(number, nullptr) : addOn.GetDescriptor(number, nullptr))
{
    addOn.AddRef();
    m_addOn.reset(&addOn);
}

AddOnItem::~AddOnItem()
{
    if (m_descriptor)
        m_addOn->FreeDescriptor(m_descriptor);
}
