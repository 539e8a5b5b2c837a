using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Quests.Levels;

/// <summary>A rosette with a level's number on it.</summary>
public sealed class LevelRosette : Image
{
    private readonly Label _number;

    public LevelRosette(float side) : base(SpriteService.GetSprite(SpriteAtlasName.QuestIconAtlas, "LevelRosette")) =>
        _number = this.Sized(side).Add(new Label(TextStyle.Hero).OneLine().Fill(new Insets(0, 0, 0, side / 8)));

    public int Level { set => _number.Text = $"{value}"; }

    /// <summary>What a player of a level is called.</summary>
    public static string TitleOf(int level) => $"TitleLevel{level}".Translate();
}
