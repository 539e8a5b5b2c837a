namespace Fernhollow.Game.Core.Loading;

/// <summary>Shows the please-wait overlay while a screen waits for the server.</summary>
public sealed class FernLoadingService(PleaseWaitOverlay overlay) : Manager<FernLoadingService>
{
    private const float PatienceSeconds = 1;
    private const float TextSeconds = 1;

    private static readonly string[] s_textKeys = ["PleaseWait_1", "PleaseWait_2", "PleaseWait_3"];

    private int _nextText;
    private bool _isLoading;

    /// <param name="waitForLoading">Waits a second first, so that a quick answer shows no overlay at all.</param>
    public void ShowLoading(bool waitForLoading = true)
    {
        // In this very frame, for the overlay is what keeps a double click from sending a call twice.
        overlay.Active |= !waitForLoading;
        if (!_isLoading)
        {
            _isLoading = true;
            StartRoutine(Show(waitForLoading ? PatienceSeconds : 0));
        }
    }

    public void HideLoading()
    {
        _isLoading = false;
        StopAllRoutines();
        overlay.Active = false;
    }

    private IEnumerator<Wait> Show(float delay)
    {
        yield return Wait.Seconds(delay);
        overlay.Active = true;
        while (true)
        {
            overlay.Text = s_textKeys[_nextText].Translate();
            _nextText = (_nextText + 1) % s_textKeys.Length;
            yield return Wait.Seconds(TextSeconds);
        }
    }
}
