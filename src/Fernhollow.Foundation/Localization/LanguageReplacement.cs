using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

/// <summary>The base of components that change their node with the language.</summary>
public abstract class LanguageReplacement : Component
{
    public bool IncludeChildren { get; set; }

    protected abstract void TryApplyReplacement();

    protected override void OnStart()
    {
        if (!ServiceManager.HasService<LanguageService>())
        {
            return;
        }

        var service = LanguageAssetExtensions.Service;
        service.EventLoadedLanguageData += TryApplyReplacement;
        service.EventUsedLanguageChanged += TryApplyReplacement;
        WhenDestroyed(() =>
        {
            service.EventLoadedLanguageData -= TryApplyReplacement;
            service.EventUsedLanguageChanged -= TryApplyReplacement;
        });
    }
}
