/*
 * Moves a customer's figure and plays its moods. SetPosition sets _target, Update steps towards
 * it, and Arrive either starts the idle pose or, for one who was dealt with, destroys the figure.
 * Complete and Dismiss both go through TakeMood, pause for the mood and then call Leave, which
 * walks to the exit and has the manager move the others up. Once the state has left Normal it does
 * not return, and much of the code relies on that.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Trade;
using Fernhollow.Model.Trade.Config;

namespace Fernhollow.Game.Trade.Customers.Figures;

/// <summary>A customer's mood: arriving or waiting, served, or sent away.</summary>
public enum CustomerState { Normal, Happy, Angry }

/// <summary>A customer's figure: it walks to its place, waves when it can be served, and leaves in the mood that fits.</summary>
public sealed partial class CustomerMono : Button, IUpdate
{
    public const float Speed = 150, JumpSeconds = 1;

    private const float NearEnough = 0.5f, MoodSeconds = 2, WaveSeconds = 2, JumpHeight = 50;
    private const int ShortestWavePause = 15, LongestWavePause = 29, WavesPerCall = 3;

    /// <summary>
    /// Null while the figure stands still.
    /// </summary>
    private float? _target;
    /// <summary>
    /// True while the figure is faded in, that is, in sight; false at the start and after fading
    /// out.
    /// </summary>
    private bool _faded;
    private int _loopSoundIndex = SoundManager.NoVoice;
    private Routine? _waving;

    public CustomerMono(CustomerData customerData)
    {
        // Must come first: Skin and Build both read it.
        CustomerData = customerData;
        _character = new Figure(Rig, Skin.Skin);
        Build();
    }

    public CustomerData CustomerData { get; }
    public CustomerState CustomerState { get; private set; }
    public bool IsMoving => _target is not null;

    private DataCustomerSkin Skin => CustomerData.CustomerSkin;

    /// <summary>Walks to a point of the path.</summary>
    public void SetPosition(float position)
    {
        // ReorganizeCustomer calls this for everybody, including those already in place. One
        // standing at 300.3 and sent to 300 is within 0.5 and stays idle instead of starting to
        // walk.
        if (position == _target || (!IsMoving && MathF.Abs(position - Position.X) <= NearEnough))
        {
            return;
        }

        _target = position;
        // A wave still running would replace the walking animation with its own.
        _waving?.Stop();
        _character.Mirrored = position < Position.X;
        _character.Play(CustomerState switch { CustomerState.Happy => "walk_happy", CustomerState.Angry => "walk_angry", _ => "walk" });
    }

    /// <summary>Stands still and content, from the deal until <see cref="Complete"/>.</summary>
    public void AwaitThanks() => TakeMood(CustomerState.Happy, "idle_loop");

    /// <summary>Cheers and leaves.</summary>
    public void Complete()
    {
        // Thank may call this long after the deal, when the reward popup has closed; a figure that
        // no longer runs by then has nothing to do.
        if (!IsRunning)
        {
            return;
        }

        BringToFront();
        SoundManager.Instance.PlayNormalSound(Skin.HappySound);
        TakeMood(CustomerState.Happy, "happy");
        After(MoodSeconds, () =>
        {
            Loop(Skin.WalkHappySound);
            _hearts.Play();
            Leave();
        });
    }

    /// <summary>Grumbles and leaves.</summary>
    public void Dismiss()
    {
        // The sound loops through the mood and the walk, until FadeAtMarker or OnDestroy stops it.
        Loop(Skin.AngrySound);
        TakeMood(CustomerState.Angry, "angry");
        After(MoodSeconds, () =>
        {
            _glow.Active = false;
            Leave();
        });
    }

    /// <summary>
    /// Lifts only the character inside the figure, so Position, which the walk and the stones go
    /// by, is untouched.
    /// </summary>
    public void Jump() => _character.Tween(JumpSeconds, t => _character.Shift = new Vector2(0, JumpHeight * Ease.Hump(t)), Ease.Linear);

    void IUpdate.Update()
    {
        if (_target is not { } target)
        {
            return;
        }

        var left = target - Position.X;
        var step = Speed * Time.Delta;
        // The last step lands exactly on the target, which makes the equality test below reliable.
        // At 0.02 seconds a step is 3: with 2 left the figure takes the target's own value.
        Position = Position with { X = MathF.Abs(left) <= step ? target : Position.X + (MathF.Sign(left) * step) };
        // Comes before Arrive, which may destroy the figure.
        FadeAtMarker();
        if (Position.X == target)
        {
            Arrive();
        }
    }

    protected override void OnCreate()
    {
        var stock = SubModule_Product.Instance;
        stock.OnProductsChanged += HandleProductsChanged;
        stock.OnAnimalDropsChanged += HandleAnimalDropsChanged;
        // The stock would otherwise go on calling a destroyed figure.
        WhenDestroyed(() => stock.OnProductsChanged -= HandleProductsChanged);
        WhenDestroyed(() => stock.OnAnimalDropsChanged -= HandleAnimalDropsChanged);

        void HandleProductsChanged(int productId, long amount) => RefreshReadiness();
        void HandleAnimalDropsChanged(int animalId) => RefreshReadiness();
    }

    protected override void OnDestroy() => StopLoop();

    protected override void OnClicked()
    {
        if (CustomerState == CustomerState.Normal)
        {
            GameManager.OpenPopup<UICustomer>(new CustomerPopupData(CustomerData));
        }
    }

    /// <summary>
    /// Figures are in sight left of the marker. For one who leaves, the border lies 150 × 0.4 = 60
    /// further left, the distance walked during the fade.
    /// </summary>
    private void FadeAtMarker()
    {
        // One who leaves fades early enough to be gone at the exit.
        var inSight = Position.X < MainUICustomerData.FadeMarker - (CustomerState == CustomerState.Normal ? 0 : Speed * FadeSeconds);
        // Goes on only when the border is crossed, so a clip is not restarted on every update.
        if (inSight == _faded)
        {
            return;
        }

        _faded = inSight;
        BlocksHits = inSight && CustomerState == CustomerState.Normal;
        _animation.Play(inSight ? FadeInClip : FadeOutClip);
        StopLoop();
    }

    private void Arrive()
    {
        _target = null;
        // One who was dealt with has only the exit as a target, so arriving means being gone.
        if (CustomerState != CustomerState.Normal)
        {
            Destroy();
            return;
        }

        _character.Mirrored = false;
        ShowBubble(true);
        StartIdle();
    }

    private void RefreshReadiness()
    {
        // Every change of stock leads here, but the idle pose restarts only if readiness differs
        // from the mark, so a waving customer is not interrupted. One still walking is checked on
        // arrival.
        if (_faded && !IsMoving && CustomerState == CustomerState.Normal
            && CustomerData is CustomerDataDefault order && order.CanBeServed != _readyMark.Active)
        {
            StartIdle();
        }
    }

    private void StartIdle()
    {
        _waving?.Stop();
        // The visitor with an offer has no order and so never gets the mark or waves.
        _readyMark.Active = CustomerData is CustomerDataDefault { CanBeServed: true };
        if (_readyMark.Active)
        {
            _waving = StartRoutine(ShowReady());
        }
        else
        {
            Rest();
        }
    }

    /// <summary>
    /// In performance mode the animation plays once instead of looping.
    /// </summary>
    private void Rest() => _character.Play("idle_loop", loop: !GameManager.User.Settings.PerformanceMode);

    /// <summary>
    /// Waves for 2 seconds and then rests for 13 to 27, so waves start 15 to 29 seconds apart;
    /// about one in three is heard. Runs until SetPosition, StartIdle or TakeMood stops it.
    /// </summary>
    private IEnumerator<Wait> ShowReady()
    {
        while (true)
        {
            _character.Play("idle_ready", loop: false);
            if (Chance.Range(0, WavesPerCall) == 0)
            {
                SoundManager.Instance.PlayNormalSound(Skin.WaveSound);
            }

            yield return Wait.Seconds(WaveSeconds);
            Rest();
            yield return Wait.Seconds(Chance.Range(ShortestWavePause, LongestWavePause + 1) - WaveSeconds);
        }
    }

    /// <summary>
    /// Clearing the target halts a walk, so the mood is played on the spot. Stopping the routines
    /// ends the waving, which would otherwise cut into the animation.
    /// </summary>
    private void TakeMood(CustomerState mood, string animation)
    {
        CustomerState = mood;
        _target = null;
        BlocksHits = false;
        StopAllRoutines();
        ShowBubble(false);
        _character.Play(animation);
    }

    private void Leave()
    {
        SetPosition(MainUICustomerData.CustomerSpawnPosition);
        // SetPosition ignores a target within 0.5, and without a walk Arrive would not come to
        // destroy the figure.
        if (!IsMoving)
        {
            // Dealt with before setting out: the exit is right here.
            Destroy();
        }

        // Only now do the others close the gap, and those whom RemoveCustomer let in out of sight
        // set out.
        CustomerManager.Instance.ReorganizeCustomer();
    }

    private void Loop(SoundNameCustomer sound) => _loopSoundIndex = SoundManager.Instance.PlayNormalSound(sound, loop: true);

    private void StopLoop()
    {
        // A figure may be destroyed when the sound manager is already gone.
        if (SoundManager.HasInstance)
        {
            SoundManager.Instance.StopLoopedSound(_loopSoundIndex);
        }

        // Forgetting the voice keeps a later call from stopping it a second time.
        _loopSoundIndex = SoundManager.NoVoice;
    }
}
