namespace Fernhollow.Foundation.Services;

/// <summary>What the <see cref="LoadingService"/> shows its progress on.</summary>
public interface ILoadingScreen
{
    string Message { set; }

    float Progress { set; }

    string LoadingScreenTip { get; set; }

    void Show();

    void Hide();

    /// <summary>Translations are ready: fills in the screen's own fixed texts.</summary>
    void InitLoca();
}
