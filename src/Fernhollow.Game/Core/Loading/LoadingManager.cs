namespace Fernhollow.Game.Core.Loading;

/// <summary>Runs the loading screen, which covers the start, every reload and the way from one garden to another.</summary>
public sealed class LoadingManager(LoadingScreen screen) : Manager<LoadingManager>
{
    private const float StepSeconds = 2;

    private bool _isLoading = true;
    private bool _isLoadingFinished;

    /// <summary>Whether the loading screen has faded out and left the player in the game.</summary>
    public bool GetIsFinishedLoading() => _isLoadingFinished;

    public void SetLoadingPercentage(float fraction) => screen.ShowProgress(fraction);

    public void StartLoadingScreen()
    {
        StopAllRoutines();
        SetLoadingPercentage(0);
        _isLoadingFinished = false;
        screen.FadeIn();
    }

    /// <summary>Covers the scene and runs the action, whose owner then calls <see cref="DeactivateLoadingScreen"/>.</summary>
    public void Load(Action? afterLoadingAction)
    {
        _isLoading = true;
        StartLoadingScreen();
        After(LoadingScreen.FadeSeconds, screen.PlayLoading + afterLoadingAction);
    }

    /// <summary>Fills the bar and fades the screen out, unless no loading is under way.</summary>
    /// <returns>The routine that does it, to wait for; a new loading or a reload ends it.</returns>
    public Routine DeactivateLoadingScreen() => StartRoutine(FadeOut());

    protected override void OnStart()
    {
        GameManager.TranslationModule.EventLocalizationInitialized += screen.ShowTipAndLinks;
        GameManager.Instance.EventSubModulesRegistered += () => GameManager.SaveModule.OnIdReceived += ShowSupportKey;
    }

    private void ShowSupportKey() => screen.ShowSupportLine(
        $"{"SupportKey".Translate()}: {GameManager.User.SupportKey} | {"AppVersion".Translate()}: {Application.Version}");

    private IEnumerator<Wait> FadeOut()
    {
        if (!_isLoading || GameManager.Instance.IsReloading)
        {
            yield break;
        }

        SetLoadingPercentage(1);

        // Behind a full bar nobody notices the pause.
        After(StepSeconds / 2, Application.TidyMemory);
        yield return Wait.Seconds(StepSeconds);
        screen.FadeOut();
        yield return Wait.Seconds(StepSeconds);
        screen.Active = false;
        (_isLoadingFinished, _isLoading) = (true, false);

        // It is only a click away now.
        _ = GameEntry.PrepareTownArtAsync(Application.ContentFolder);
    }
}
