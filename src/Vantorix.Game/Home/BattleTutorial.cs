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
    /// How the text is shifted and aligned beside the pickup. Each row is for pickups up to an X position.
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

    /// <summary>The index of the next lesson in <see cref="LessonTextKeys"/>.</summary>
    int nextLessonIndex;

    /// <summary>Whether the player has not steered yet. The first wave comes after that.</summary>
    public bool IsWaitingForFirstSteering = true;

    enum PickupLesson
    {
        None,

        /// <summary>A pickup has dropped, but is still too high up to be explained.</summary>
        Prepared,

        /// <summary>The text is shown until the player has taken the pickup.</summary>
        Shown,
    }

    PickupLesson pickupLesson;

    /// <summary>The last pickup with a lesson. Null once the boss is awake.</summary>
    Pickup? lastPickup;

    protected override void Start()
    {
        instance = this;
        CallLater(ShowSteeringLesson, 1.6f);
    }

    protected override void OnDestroy() => GameSpeed.Release(SlowMotionOwner);

    public void ShowLevelName(bool isShown)
    {
        ModeText?.SetActive(isShown);
        LevelText?.SetActive(isShown);
    }

    void ShowSteeringLesson()
    {
        if (OpenScreens.IsRestartPopupOpen || !IsWaitingForFirstSteering)
            return;
        nextLessonIndex = 0;
        PointingHand?.SetActive(true);
        ShowNextLesson();
    }

    /// <summary>
    /// Starts the waves of the first battle as soon as the player has steered once. Returns true until then.
    /// </summary>
    public bool WaitForFirstSteering(ShipSteering steering)
    {
        EndLongSlowMotion();
        if (!IsWaitingForFirstSteering)
            return false;
        if (!steering.HasSteered)
            return true;
        IsWaitingForFirstSteering = false;
        EndLesson();
        CallLater(static () => LevelManager.Instance.ShowCampaignWave(), 1.5f);
        return false;
    }

    /// <summary>Prepares the lesson on a pickup that has just dropped.</summary>
    public void PreparePickupLesson(Pickup? pickup)
    {
        if (!pickup.Exists())
            return;
        lastPickup = pickup;
        nextLessonIndex = Pickup.IsShip(pickup.Type) ? ShipLessonIndex : Math.Max(1, nextLessonIndex);
        pickup.AttractionStartY = PickupAttractionY;
        // A pickup that drops during another lesson gets no lesson of its own.
        if (pickupLesson == PickupLesson.None)
            pickupLesson = PickupLesson.Prepared;
    }

    protected override void Update()
    {
        if (OpenScreens.IsRestartPopupOpen)
        {
            EndLesson();
            return;
        }
        if (pickupLesson == PickupLesson.None || !lastPickup.Exists() || !lastPickup.GameObject.IsActive)
            return;
        Vector2 position = lastPickup.Transform.Position;
        PlaceLessonAt(position);
        if (pickupLesson == PickupLesson.Shown || position.Y > PickupYForLesson)
            return;
        pickupLesson = PickupLesson.Shown;
        ShowNextLesson();
        StartSlowMotion();
    }

    void PlaceLessonAt(Vector2 position)
    {
        PickupMarker.Position = position;
        (float _, float shift, Alignment anchor) = Array.Find(TextPlacements, place => position.X <= place.UpTo);
        LessonText.Transform.Position = new Vector2(position.X + shift, position.Y + TextOffsetY);
        LessonText.Alignment = anchor;
        KeepLessonOnScreen();
    }

    /// <summary>Moves the text back if it is too long in some language for its place beside the pickup.</summary>
    void KeepLessonOnScreen()
    {
        const float Margin = 0.15f;
        const float MaxDistance = Camera.ViewHalfWidth - Margin;
        float center = Camera.Main.Transform.Position.X;
        (float left, float right) = LessonText.HorizontalEdges;
        float missingLeft = MathF.Max(0, center - MaxDistance - left);
        float missingRight = MathF.Max(0, right - center - MaxDistance);
        LessonText.Transform.Position += new Vector2(missingLeft - missingRight, 0);
    }

    void ShowNextLesson()
    {
        bool isLesson = nextLessonIndex < FarewellIndex;
        LessonText.Value = isLesson ? Localize(LessonTextKeys[nextLessonIndex]) : "";
        LessonText.GameObject.SetActive(true);
        PickupMarker.GameObject.SetActive(true);
        nextLessonIndex++;
    }

    /// <summary>Ends the current lesson. After the one on the better ship, the boss wakes up.</summary>
    public void EndLesson()
    {
        FarewellText?.GameObject.SetActive(false);
        bool isShipExplained = lastPickup.Exists() && lastPickup.Type == Pickup.GetTypeForShip(BetterShip);
        if (isShipExplained && BossController.AllBosses.Count > 0)
        {
            lastPickup = null;
            WakeBoss();
            ShowFarewell();
        }
        pickupLesson = PickupLesson.None;
        PointingHand?.SetActive(false);
        LessonText.GameObject.SetActive(false);
        PickupMarker.GameObject.SetActive(false);
        EndSlowMotion();
    }

    /// <summary>
    /// Starts the boss, which has waited until the player took the better ship. It has less health if the ship is still
    /// weak.
    /// </summary>
    static void WakeBoss()
    {
        const int StrongPower = 7;
        foreach (BossController boss in BossController.AllBosses)
        {
            boss.Attacks.CanSwitch = true;
            boss.CanPartsTakeDamage = true;
        }
        int power = PlayerController.Instance.Power.Level;
        if (power <= StrongPower)
            BossController.AllBosses[0].SetPartHealthFactor(0.4f + 0.075f * power);
    }

    /// <summary>Shows the farewell, which disappears by itself.</summary>
    void ShowFarewell()
    {
        nextLessonIndex = FarewellIndex;
        if (FarewellText is not { } farewell)
            return;
        farewell.Value = Localize(LessonTextKeys[FarewellIndex]);
        farewell.GameObject.SetActive(true);
        CallLater(() => farewell.GameObject.SetActive(false), FarewellSeconds);
    }

    /// <summary>Slows the battle down for a lesson. If the ship has just been lost, it returns at once.</summary>
    void StartSlowMotion()
    {
        TutorialProgress.SlowMotionStartTime = Time.UnscaledNow;
        if (PlayerShip.Instance is { TutorialRespawn.IsPending: true } ship)
            ship.TutorialRespawn.Finish();
        GameSpeed.Request(SlowMotionOwner, SlowMotionScale);
        TutorialProgress.IsInSlowMotion = true;
    }

    /// <summary>Ends a lesson if the player has not taken the pickup for a long time.</summary>
    void EndLongSlowMotion()
    {
        const float MaxSeconds = 10;
        if (TutorialProgress.IsInSlowMotion && Time.UnscaledNow - TutorialProgress.SlowMotionStartTime > MaxSeconds)
            EndLesson();
    }

    static void EndSlowMotion()
    {
        GameSpeed.Release(SlowMotionOwner);
        TutorialProgress.IsInSlowMotion = false;
    }
}
