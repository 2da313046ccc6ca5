namespace Vantorix.Game;

/// <summary>
/// The lessons of the very first battle. First, a hand shows how to fly. Each new kind of pickup is explained as soon
/// as it has come down far enough, and the battle then runs in slow motion until the player has taken it. The last
/// pickup is a better ship. When the player has it, the boss wakes up and the lessons end.
/// </summary>
public sealed class BattleTutorial : Component
{
    const string SlowMotionOwner = "tutorial";
    internal const float SlowMotionScale = 0.1f;

    /// <summary>The ship that the player gets during the tutorial.</summary>
    internal const int BetterShip = 7;

    /// <summary>The height to which a pickup must come down before it is explained.</summary>
    const float PickupYForLesson = -0.5f;

    /// <summary>The height at which a pickup flies to the ship, if the player has not taken it by then.</summary>
    const float PickupAttractionY = -6.5f;

    /// <summary>How far above a pickup its text stands.</summary>
    const float TextOffsetY = 2;
    const float FarewellSeconds = 3;

    /// <summary>
    /// Shifts and aligns the text beside the pickup, so that it stays on the screen. Each row is for pickups up to an X
    /// position.
    /// </summary>
    static readonly (float UpTo, float Shift, Alignment Anchor)[] TextPlacements =
    [
        (-2.669279f, 0.5f, Alignment.MiddleLeft),
        (-1.76f, -0.5f, Alignment.MiddleLeft),
        (-0.84f, 0.4f, Alignment.MiddleCenter),
        (0, 0, Alignment.MiddleCenter),
        (1, -0.4f, Alignment.MiddleCenter),
        (1.61f, 0.5f, Alignment.MiddleRight),
        (float.PositiveInfinity, 0.2f, Alignment.MiddleRight),
    ];

    static BattleTutorial? instance;

    /// <summary>Null if the scene has no lessons.</summary>
    public static BattleTutorial? Instance
    {
        get
        {
            if (!instance.Exists())
                instance = GameObject.FindFirst<BattleTutorial>();
            return instance;
        }
    }

    public GameObject? ModeText;
    public GameObject? LevelText;
    public GameObject? PointingHand;
    public Transform PickupMarker = null!;
    public WorldText LessonText = null!;
    public Text? FarewellText;

    /// <summary>
    /// The text keys of the lessons, in order. The first one explains how to fly, the last but one explains a new ship,
    /// and the last one is the farewell.
    /// </summary>
    public string[] LessonTextKeys = [];

    int ShipLessonIndex => LessonTextKeys.Length - 2;

    int FarewellIndex => LessonTextKeys.Length - 1;

    /// <summary>The pickup that the next lesson explains. Null after that lesson.</summary>
    public Transform? ExplainedPickupTransform;

    /// <summary>The last pickup that was explained, or will be next.</summary>
    public Pickup? ExplainedPickup;

    /// <summary>The index of the next lesson in <see cref="LessonTextKeys"/>.</summary>
    public int NextLessonIndex;

    /// <summary>Whether the battle still waits for the first touch.</summary>
    public bool IsWaitingForFirstTouch = true;

    public bool IsPickupLessonShown;
    public bool IsSteeringLessonShown;

    protected override void Start()
    {
        instance = this;
        CallLater(nameof(ShowSteeringLesson), 1.6f);
    }

    protected override void OnDestroy() => GameSpeed.Release(SlowMotionOwner);

    public void ShowLevelName(bool isShown)
    {
        ModeText?.SetActive(isShown);
        LevelText?.SetActive(isShown);
    }

    public void ShowSteeringLesson()
    {
        if (OpenScreens.IsRestartPopupOpen || !IsWaitingForFirstTouch)
            return;
        IsSteeringLessonShown = true;
        NextLessonIndex = 0;
        PointingHand?.SetActive(true);
        ShowNextLesson();
    }

    /// <summary>
    /// Starts the waves of the first battle as soon as the player has steered once. Returns true until then.
    /// </summary>
    public bool WaitForFirstSteering(ShipSteering steering)
    {
        const float MaxPauseSeconds = 10;
        double pauseSeconds = Time.UnscaledNow - TutorialProgress.PauseTime;
        if (TutorialProgress.IsPaused && pauseSeconds > MaxPauseSeconds)
            EndLesson();
        if (!IsWaitingForFirstTouch)
            return false;
        if (!steering.HasSteered)
            return true;
        IsWaitingForFirstTouch = false;
        EndLesson();
        CallLater(static () => LevelManager.Instance.ShowCampaignWave(), 1.5f);
        return false;
    }

    public void ShowNextLesson()
    {
        bool isLesson = NextLessonIndex < FarewellIndex;
        LessonText.Value = isLesson ? Localize(LessonTextKeys[NextLessonIndex]) : "";
        LessonText.GameObject.SetActive(true);
        PickupMarker.GameObject.SetActive(ExplainedPickupTransform.Exists() || IsSteeringLessonShown);
        NextLessonIndex++;
    }

    /// <summary>Shows the farewell, which disappears by itself.</summary>
    public void ShowFarewell()
    {
        if (FarewellText is not { } farewell || NextLessonIndex > FarewellIndex)
            return;
        farewell.Value = Localize(LessonTextKeys[NextLessonIndex]);
        farewell.GameObject.SetActive(true);
        CallLater(() => farewell.GameObject.SetActive(false), FarewellSeconds);
    }

    /// <summary>Prepares the lesson on a pickup that has just dropped.</summary>
    public void PreparePickupLesson(Pickup? pickup)
    {
        if (!pickup.Exists())
            return;
        ExplainedPickup = pickup;
        NextLessonIndex = Pickup.IsShip(pickup.Type) ? ShipLessonIndex : Math.Max(1, NextLessonIndex);
        pickup.AttractionStartY = PickupAttractionY;
        ExplainedPickupTransform = pickup.Transform;
    }

    protected override void Update()
    {
        if (OpenScreens.IsRestartPopupOpen)
        {
            EndLesson();
            return;
        }
        if (!ExplainedPickupTransform.Exists() || !ExplainedPickupTransform.GameObject.IsActive)
            return;
        Vector2 position = ExplainedPickupTransform.Position;
        PickupMarker.Position = position;
        (float _, float shift, Alignment anchor) = Array.Find(TextPlacements, place => position.X <= place.UpTo);
        LessonText.Transform.Position = new Vector2(position.X + shift, position.Y + TextOffsetY);
        LessonText.Alignment = anchor;
        bool isLowEnough = position.Y <= PickupYForLesson;
        if (!isLowEnough || IsPickupLessonShown)
            return;
        IsPickupLessonShown = true;
        ShowNextLesson();
        StartSlowMotion();
    }

    /// <summary>Slows the battle down for a lesson. If the ship has just been lost, it returns at once.</summary>
    public void StartSlowMotion()
    {
        TutorialProgress.PauseTime = Time.UnscaledNow;
        if (PlayerShip.Instance is { TutorialRespawn.IsPending: true } ship)
            ship.TutorialRespawn.Finish();
        GameSpeed.Request(SlowMotionOwner, SlowMotionScale);
        TutorialProgress.IsPaused = true;
    }

    /// <summary>Ends the slow motion.</summary>
    public void EndSlowMotion()
    {
        GameSpeed.Release(SlowMotionOwner);
        TutorialProgress.IsPaused = false;
    }

    /// <summary>Ends the current lesson. After the one on the better ship, the boss wakes up.</summary>
    public void EndLesson()
    {
        FarewellText?.GameObject.SetActive(false);
        WakeBoss();
        ExplainedPickupTransform = null;
        IsSteeringLessonShown = false;
        IsPickupLessonShown = false;
        PointingHand?.SetActive(false);
        LessonText.GameObject.SetActive(false);
        PickupMarker.GameObject.SetActive(false);
        EndSlowMotion();
    }

    /// <summary>
    /// Starts the boss, which has waited until the player took the better ship. It has less health if the ship is still
    /// weak. The lessons end here.
    /// </summary>
    void WakeBoss()
    {
        const int StrongPower = 7;
        bool isShipExplained = ExplainedPickup.Exists() && ExplainedPickup!.Type == Pickup.GetTypeForShip(BetterShip);
        if (!isShipExplained || BossController.AllBosses.Count == 0)
            return;
        ExplainedPickup = null;
        foreach (BossController boss in BossController.AllBosses)
        {
            boss.Attacks.CanSwitch = true;
            boss.CanPartsTakeDamage = true;
        }
        int power = PlayerController.Instance.Power.Level;
        if (power <= StrongPower)
            BossController.AllBosses[0].SetPartHealthFactor(0.4f + 0.075f * power);
        NextLessonIndex = FarewellIndex;
        ShowFarewell();
    }
}
