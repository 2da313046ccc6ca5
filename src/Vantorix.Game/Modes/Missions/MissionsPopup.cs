namespace Vantorix.Game;

/// <summary>
/// The list of all missions. Each row shows a ship's missions: in its default skin, in another skin, and with a drone.
/// </summary>
public sealed class MissionsPopup : SingletonPopup<MissionsPopup>
{
    const float RowHeight = 176;

    /// <summary>Whether the level map opens this list when it is loaded.</summary>
    internal static bool ShouldReopen;

    public Transform CardList = null!;
    public ScrollRect ScrollArea = null!;
    public Button CloseButton = null!;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        ShouldReopen = false;
        CloseButton.Clicked.SetOnlyListener(Hide);
        for (int ship = 1; ship <= Mission.ShipCount; ship++)
        {
            foreach (MissionKind kind in Enum.GetValues<MissionKind>())
                Templates
                    .Create("UI/MissionCard", parent: CardList)
                    .Get<MissionCard>()!
                    .Show(new Mission(kind, ship), OpenLoadout);
        }
        StartRoutine(ScrollToUnfinished());
    }

    /// <summary>Scrolls to the first ship with an unfinished mission, once the cards are in place.</summary>
    System.Collections.IEnumerator ScrollToUnfinished()
    {
        yield return null;
        int passedShips = Enumerable
            .Range(1, Mission.ShipCount)
            .TakeWhile(static ship => Enum.GetValues<MissionKind>().All(kind => new Mission(kind, ship).IsPassed))
            .Count();
        float hiddenHeight = Mission.ShipCount * RowHeight - ScrollArea.GameObject.Get<UIRect>()!.Size.Y;
        float fractionFromTop = Math.Clamp(passedShips * RowHeight / hiddenHeight, 0, 1);
        ScrollArea.ScrollPosition = new Vector2(0, 1 - fractionFromTop);
    }

    /// <summary>Opens the loadout, or explains what is missing.</summary>
    internal static void OpenLoadout(Mission mission)
    {
        SoundManager.PlayClick();
        if (mission.Obstacle is { } obstacle)
            ExplainObstacle(mission, obstacle);
        else
            LoadoutPopup.Instance.Show(new MissionBattle(mission));
    }

    /// <summary>Explains what is missing. If that is a ship, a skin or a drone, offers to go to the hangar.</summary>
    static void ExplainObstacle(Mission mission, string obstacle)
    {
        bool isItemMissing = mission.IsReached;
        if (isItemMissing)
            ConfirmPopup.Instance.Show($"{obstacle}\n{Localize("ship_mission_to_hangar")}", () => GoToHangar(mission));
        else
            ToastManager.Instance.Show(obstacle);
    }

    static void GoToHangar(Mission mission)
    {
        // The hangar opens at what the player has last tried out, so enter what is missing there.
        bool lacksDrone = mission.Kind == MissionKind.Drone && !Drones.IsOwned(mission.Number);
        if (lacksDrone)
            CurrentTrial.Drone = mission.Number;
        else
        {
            CurrentTrial.Ship = mission.Number;
            CurrentTrial.Skin = mission.Skin;
        }
        // Going back from the hangar leads to the map and opens this list again.
        NextScreen.ShouldReturnToLevelMap = true;
        NextScreen.LevelOnMap = ProtectedData.Get(SaveKeys.CampaignLevel, 1);
        ShouldReopen = true;
        static void Leave() => LoadingOverlay.LoadScene("Hangar");
        if (HasInstance)
            Instance.Hide(Leave);
        else
            Leave();
    }
}

/// <summary>A mission with its ship, the reward of the next win, and the number of steps passed.</summary>
public sealed class MissionCard : Component
{
    public Image Frame = null!;
    public Image ShipImage = null!;
    public Image DroneImage = null!;
    public Text CodeText = null!;
    public Text PassedStepsText = null!;
    public PrizeTag PrizeTag = null!;
    public GameObject DoneMark = null!;
    public GameObject LockedMark = null!;
    public Button Button = null!;

    internal void Show(Mission mission, Action<Mission> openLoadout)
    {
        bool isOpen = mission.Obstacle == null;
        Frame.Sprite = Sprite.Load(isOpen && !mission.IsPassed ? "ui/panel-card-selected" : "ui/panel-card");
        ShipImage.Sprite = mission.Picture;
        DroneImage.GameObject.SetActive(mission.Kind == MissionKind.Drone);
        DroneImage.Sprite = Sprite.Load($"drones/drone-{mission.Number:00}");
        Color color = isOpen ? Color.White : new Color(0.35f, 0.38f, 0.5f, 1);
        ShipImage.Color = color;
        DroneImage.Color = color;
        CodeText.Value = mission.Code;
        PassedStepsText.Value = GetProgressText(mission);
        PrizeTag.Show(MissionRewards.GetNextPrizes(mission)[0]);
        DoneMark.SetActive(mission.IsPassed);
        LockedMark.SetActive(!isOpen);
        Button.Clicked.SetOnlyListener(() => openLoadout(mission));
    }

    static string GetProgressText(Mission mission)
    {
        if (!mission.IsReached)
            return Localize("level_number_short", mission.UnlockLevel);
        return mission.Kind == MissionKind.Drone ? $"{mission.PassedSteps}/{mission.StepCount}" : "";
    }
}
