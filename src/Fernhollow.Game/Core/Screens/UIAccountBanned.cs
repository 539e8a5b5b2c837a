using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Core.Screens;

/// <summary>Tells a banned player so, with the key that support will ask for; it has no way on.</summary>
public sealed class UIAccountBanned : Screen
{
    private readonly Notice _notice = new();

    protected override bool CanClose => GameManager.Instance.IsReloading;

    protected override Node Build() => _notice;

    protected override void OnOpened()
    {
        var key = GameManager.User.SupportKey is { Length: > 0 } known ? known : Credentials.SupportKey;
        _notice.Show(
            NoticePicture.Wilted,
            "Header_AccountBanned".Translate(),
            $"{"Description_AccountBanned".Translate()}<br><br>{"SupportKey_AccountBanned".Translate()} {key}");
    }
}
