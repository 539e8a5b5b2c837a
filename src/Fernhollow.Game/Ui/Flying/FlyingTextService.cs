using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Flying;

/// <summary>A text of a series: what the player has got.</summary>
/// <param name="Sprite">A picture before the text.</param>
/// <param name="Material">The outline, such as "troika OutlineGold".</param>
public sealed record Gain(string Text, Sprite? Sprite = null, int Size = FlyingTextService.UsualSize, string? Material = null);

/// <summary>Floats short texts up over the scene: a gain, a refusal, a word of praise.</summary>
public sealed class FlyingTextService : Manager<FlyingTextService>
{
    public const int UsualSize = 120;

    private const float TextSeconds = 2, AnimalSeconds = 3, SeriesInterval = 0.7f, CongratulationSeconds = 2.5f, ResultSeconds = 4.5f;

    private static readonly string[] s_complimentKeys = ["Compliment_1", "Compliment_2", "Compliment_3", "Compliment_4"];

    /// <summary>A word of praise, drawn by chance.</summary>
    public static string Compliment => s_complimentKeys[Chance.Range(0, s_complimentKeys.Length)].Translate();

    /// <param name="text">Translated already.</param>
    /// <param name="position">Where it starts in the world; it is moved as far as it takes to stay inside the window.</param>
    /// <param name="size">The font size.</param>
    /// <param name="sprite">A picture before the text.</param>
    /// <param name="materialName">The outline, such as "troika OutlineGold".</param>
    public void SpawnFlyingText(string text, Vector2 position, int size = UsualSize, Sprite? sprite = null, string? materialName = null) =>
        Node.Add(new FlyingText(text, size, sprite, materialName)).Float(position, TextSeconds);

    public void SpawnFlyingText(string text, Node over, int size = UsualSize, Sprite? sprite = null, string? materialName = null) =>
        SpawnFlyingText(text, over.WorldCenter, size, sprite, materialName);

    /// <summary>Tells of several gains from one place, a moment apart. Each rises in time to make room for the next.</summary>
    public IEnumerator<Wait> SpawnSeries(IEnumerable<Gain> gains, Node over)
    {
        var texts = gains.Select(gain => new FlyingText(gain.Text, gain.Size, gain.Sprite, gain.Material)).ToList();
        texts.ForEach(text => text.RebuildLayout());
        var step = texts.Select(text => text.Height + Gap.Tiny).DefaultIfEmpty().Max();
        foreach (var text in texts)
        {
            Node.Add(text).Climb(over.WorldCenter, SeriesInterval, step);
            yield return Wait.Seconds(SeriesInterval);
        }
    }

    public void SpawnAnimalText(string text, Node over, int size, Sprite? sprite = null, string? materialName = null) =>
        Node.Add(new FlyingText(text, size, sprite, materialName)).Drift(over.WorldCenter, AnimalSeconds);

    public void SpawnCurrencyText(int amount, CurrenciesEnum currency, Node over) => SpawnCurrencyText(amount, currency, over.WorldCenter);

    public void SpawnCurrencyText(int amount, CurrenciesEnum currency, Vector2 position) =>
        SpawnFlyingText(
            $"{(amount < 0 ? '-' : '+')} {CurrencyHelper.GetAmountFormated(Math.Abs((long)amount))} {CurrencyHelper.SpriteTag((int)currency)}",
            position);

    public void SpawnFlyingTextCongratulations(string headerText, float scale = 1) =>
        Node.Add(new Congratulation(headerText, Compliment)).Play(CongratulationSeconds, scale);

    /// <returns>The text, which goes by itself.</returns>
    public Node SpawnFlyingTextFinishMonsterPlant(
        int points, bool isNewHighscore, int price, int xpAmount, int dropAmount, Particles? particleSystem, Sprite? dropIcon)
    {
        var result = Node.Add(new Congratulation(CurrencyHelper.GetAmountFormated(points), isNewHighscore ? "MonsterPlants_New_Record".Translate() : Compliment));
        result.StartPrizeTextAnimation(price, xpAmount, dropAmount, dropIcon);
        particleSystem?.Play();
        result.Play(particleSystem is null ? TextSeconds : ResultSeconds, finished: () => particleSystem?.Stop());
        return result;
    }

    /// <param name="isHurried">Leaves no more time than the counting takes, since another cure is to follow.</param>
    /// <returns>Where in the world the healer's experience is shown, for it to fly from.</returns>
    public Vector2 SpawnFlyingTextEndTreatment(string headerText, int scAmount, int xpAmount, int healerXpAmount, bool isHurried, Action? onFinished)
    {
        var result = Node.Add(new Congratulation(headerText, Compliment));
        var icon = SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, "icon_xp_healer");
        result.StartPrizeTextAnimation(scAmount, xpAmount, healerXpAmount, icon);
        result.RebuildLayout();
        var place = result.DropPosition;
        result.Play(isHurried ? CongratulationSeconds : ResultSeconds, finished: onFinished);
        return place;
    }
}
