using Fernhollow.Foundation.Services;

namespace Fernhollow.Game.Ui.Widgets;

/// <summary>Fills the text that carries it with a key's translation, between a prefix and a suffix, whenever it is shown.</summary>
public sealed class TMPTranslationText(string key, string prefix = "", string suffix = "") : Component
{
    private static LocalizationService? Service => ServiceManager.Find<LocalizationService>();

    protected override void OnStart()
    {
        if (Service is { } service)
        {
            service.EventLocalizationInitialized += Write;
            WhenDestroyed(() => service.EventLocalizationInitialized -= Write);
        }
    }

    protected override void OnEnable()
    {
        if (Service is { IsInitialized: true })
        {
            Write();
        }
    }

    private void Write() => (Node as TextNode)?.Text = prefix + key.Translate() + suffix;
}
