using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

/// <summary>Fills the text node that carries it with a key's translation, as soon as there is one.</summary>
public sealed class TextTranslator(string translationKey) : Component
{
    public string TranslationKey { get; set; } = translationKey;

    public void Translate() => (Node as TextNode)?.Text = TranslationKey.Translate();

    protected override void OnStart()
    {
        if (ServiceManager.Find<LocalizationService>() is not { } service)
        {
            return;
        }

        TranslateIfReady();
        service.EventLocalizationInitialized += Translate;
        service.EventLanguageChanged += TranslateIfReady;
        WhenDestroyed(() =>
        {
            service.EventLocalizationInitialized -= Translate;
            service.EventLanguageChanged -= TranslateIfReady;
        });

        // The start-up may change the language before it has a sheet.
        void TranslateIfReady()
        {
            if (service.IsInitialized)
            {
                Translate();
            }
        }
    }
}
