using Fernhollow.Server.Content;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Core;

/// <summary>A stored player during one transaction. Whatever a rule changes here is saved when the transaction ends.</summary>
public sealed class Player
{
    private const string UserKey = "user";
    private const string BlobsKey = "blobs";

    private readonly PlayerDocuments _documents;
    private readonly Func<User> _startingRecord;

    internal Player(Session session, string id)
    {
        Session = session;
        Id = id;
        _documents = new PlayerDocuments(session, id);
        _startingRecord = () => StartingState.Record(Data);
    }

    public string Id { get; }
    public Session Session { get; }

    public GameData Data => Session.Data;
    public FernConfigData Config => Session.Data.Config;
    public DateTime Now => Session.Now;
    public Random Random => Session.Options.Random;

    /// <summary>The player's book, without the save blobs.</summary>
    public User User => _documents.Open(UserKey, _startingRecord);

    /// <summary>What the client saved for itself; stored apart, since few rules read it.</summary>
    public Dictionary<string, JObject> Blobs => _documents.Open(BlobsKey, () => new Dictionary<string, JObject>());

    public Wallet Wallet => new(this);
    public Stock Stock => new(this);

    /// <summary>A feature's own piece of this player's state; a new one until the feature first changes it.</summary>
    public T State<T>()
        where T : class, IPlayerState, new() => _documents.Open(T.Key, () => new T());

    /// <summary>Whether content that waits for a release date may be used.</summary>
    public bool IsReleased(int? releaseFeature) => Config.IsReleased(releaseFeature, Now);

    /// <summary>Adds experience, and grants what a level brings that it completes.</summary>
    public void AddExperience(long amount)
    {
        Refuse.If(amount < 0, Errors.InvalidAmount);
        if (User.AddExperience(amount, Config) is { } completed)
        {
            Grant(completed.Rewards(Config));
            Session.Features.Tell(feature => feature.OnLevelUp(this));
        }
    }

    public void Grant(params IEnumerable<RewardItem> rewards)
    {
        foreach (var reward in rewards.SelectMany(reward => reward.Parts()))
        {
            Owners.All.Book(this, reward);
            Session.Features.Tell(feature => feature.OnReward(this, reward));
        }
    }

    internal void Forget() => _documents.Close();

    internal void Save()
    {
        if (_documents.Save())
        {
            Session.Features.Tell(feature => feature.OnPlayerChanged(this));
        }

        _documents.Close();
    }
}
