namespace Fernhollow.Game.Core.Timing;

/// <summary>The layouts in which <see cref="TimeHelper"/> writes a duration.</summary>
public enum TimeType
{
    /// <summary>The largest unit only: "2h".</summary>
    OnlyOne,

    /// <summary>Days folded into the hours, empty units left out: "26h 5s".</summary>
    HMS,

    /// <summary>Empty units left out: "1d 2h 5s".</summary>
    DHMS,

    /// <summary>The two largest units: "1d 2h".</summary>
    OnlyTwo,

    /// <summary>The three largest units: "1d 2h 0m".</summary>
    OnlyThree,

    /// <summary>Like <see cref="HMS"/> with empty units kept and the unit letters in smaller type.</summary>
    DHMSSmall,

    /// <summary><see cref="DHMS"/> with milliseconds.</summary>
    DHMSMSfloat,

    /// <summary><see cref="HMS"/> with milliseconds.</summary>
    HMSMSfloat,
}
