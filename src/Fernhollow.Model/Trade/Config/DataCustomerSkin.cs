/*
 * Holds one customer look from the configuration as plain init-only data, where a property that is
 * left out keeps its default: no text, no extra animations, not for ordinary customers.
 */
namespace Fernhollow.Model.Trade.Config;

/// <summary>A customer's look and voice.</summary>
public sealed class DataCustomerSkin
{
    public int Id { get; init; }
    public string Skin { get; init; } = "";
    public string[] AdditionalAnimations { get; init; } = [];
    public string CustomerImage { get; init; } = "";

    /// <summary>Whether ordinary customers may wear it.</summary>
    public bool IsNormalCustomer { get; init; }

    /// <summary>
    /// These six default to the woman's sounds one by one, so a skin that sets only some of them
    /// mixes two voices.
    /// </summary>
    public SoundNameCustomer WaveSound { get; init; } = SoundNameCustomer.WomanWave;
    public SoundNameCustomer HappySound { get; init; } = SoundNameCustomer.WomanHappy;
    public SoundNameCustomer AngrySound { get; init; } = SoundNameCustomer.WomanAngry;
    public SoundNameCustomer WalkSound { get; init; } = SoundNameCustomer.WomanWalk;
    public SoundNameCustomer WalkHappySound { get; init; } = SoundNameCustomer.WomanWalkHappy;
    public SoundNameCustomer WalkAngrySound { get; init; } = SoundNameCustomer.WomanWalkAngry;
}
