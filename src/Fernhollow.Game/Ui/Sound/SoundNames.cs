namespace Fernhollow.Game.Ui.Sound;

/// <summary>The effect sounds.</summary>
public enum SoundName
{
    FieldHarvest, FieldWater, FieldPlant, ShowShield, CantHarvest, NoSeeds, Growing,
    ButtonRect, ButtonSquare, ButtonClose, ButtonPopup1, ButtonPopup2, ButtonArrow, ButtonBouncing,
    TutorialGlove, TutorialIn, TutorialOut, PopupIn, PopupOut, Ripe, Tab,
    ChestIn, ChestElement, LevelUpChestClosing, LevelUpChestOpening, LevelUpClose, LevelUpElement,
    ButtonPay, HarvestPrize, ExclamationSign, CountdownSign, Timer, LevelUpIntro, LoadingFinished,
    NeedlerTick, WheelStart, ReceiveItem, PaymentSuccess, BeeLoop,
    SnailRaceCountDown, SnailRaceStart, SnailRaceFeeding, SnailRaceWin, SnailProductionStart, SnailProductionLoop, SnailProductionEnd,
    MineStart, MineMining, MineCollapse, Summerrain, ParkPlace, ParkExtend,
    Brewing, PatientSneeze, PatientCured,
}

/// <summary>The sounds of the helpers who clear blockers.</summary>
public enum SoundNameElf
{
    FootStep, FootStepAxe, AphidStart, WoodStart, WoodBugStart, WoodPremium, StoneStart, StoneEnd, StonePremium,
    WeedStart, WeedEnd, MoleStart, MoleEnd, MolePremium,
}

/// <summary>The music themes.</summary>
public enum SoundNameBGM { None, First, Second, Intro }

/// <summary>The stems of the singing dwarfs' song; each also names its channel of the mixer.</summary>
public enum SoundNameDwarf { Bass, Percussion, Vocals, Psaltery, Harp, TavernSingers, Recorder, SustainedStrings }

/// <summary>The names of the mixer's channels.</summary>
public static class Channel
{
    public const string Master = "MasterVolume", Effects = "EffectsVol", Normal = "NormalVol", Music = "MusicSub";
    public const string Theme = "BGMVol", Layer = "LayerVol", LayerFade = "LayerFadeVol", Stems = "DwarfStems";
}
