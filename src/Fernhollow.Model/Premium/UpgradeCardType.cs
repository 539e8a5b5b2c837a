namespace Fernhollow.Model.Premium;

/// <summary>The grades of research card found in booster packs.</summary>
public enum UpgradeCardType
{
    Common = 1,
    Bronze = 2,
    Silver = 3,
    Gold = 4,
}
