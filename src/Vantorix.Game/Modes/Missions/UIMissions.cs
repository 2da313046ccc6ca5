namespace Vantorix.Game;

/// <summary>
/// The list of all missions. Each row shows a ship's missions: in its default skin, in another skin, and with a drone.
/// </summary>
public sealed class UIMissions : SingletonPopup<UIMissions>
{
    const float RowHeight = 176;

    internal static bool shouldReopen;

    public Transform rows = null!;
    public ScrollRect scroll = null!;
    public Button btnClose = null!;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        shouldReopen = false;
        btnClose.OnClick.Set(Hide);
        for (int ship = 1; ship <= Mission.ShipCount; ship++)
        {
            foreach (MissionKind kind in Enum.GetValues<MissionKind>())
                Templates
                    .Create("UI/MissionCard", parent: rows)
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
        float hiddenHeight = Mission.ShipCount * RowHeight - scroll.GameObject.Get<UIRect>()!.Size.Y;
        scroll.NormalizedPosition = new Vector2(0, 1 - Math.Clamp(passedShips * RowHeight / hiddenHeight, 0, 1));
    }

    /// <summary>Opens the loadout, or explains what is missing.</summary>
    internal static void OpenLoadout(Mission mission)
    {
        SoundManager.PlayClick();
        if (mission.Obstacle is { } obstacle)
            Explain(mission, obstacle);
        else
            UILoadout.Instance.Show(new MissionBattle(mission));
    }

    /// <summary>Explains what is missing. If it is available in the hangar, offers to go there.</summary>
    static void Explain(Mission mission, string obstacle)
    {
        if (mission.IsReached)
            DialogConfirm.Instance.Show($"{obstacle}\n{Localize("mission_to_hangar")}", () => GoToHangar(mission));
        else
            ToastManager.instance.Show(obstacle);
    }

    static void GoToHangar(Mission mission)
    {
        bool lacksDrone = mission.Kind == MissionKind.Drone && !Drones.IsOwned(mission.Number);
        if (lacksDrone)
            ItemManager.miniShipTryNow = mission.Number;
        else
        {
            ItemManager.shipTryNow = mission.Number;
            ItemManager.skinTryNow = mission.Skin;
        }
        // Going back from the hangar leads to the map and opens this list again.
        ItemManager.isBackSelectLV = true;
        ItemManager.levelShowRecommend = DecodeData.Get(SaveKeys.LEVEL, 1);
        shouldReopen = true;
        static void Leave() => WaitScene.LoadScene("Upgrade");
        if (hasInstance)
            Instance.Hide(Leave);
        else
            Leave();
    }
}

/// <summary>A mission with its ship, the reward of the next win, and the number of steps passed.</summary>
public sealed class MissionCard : Component
{
    public Image frame = null!;
    public Image picture = null!;
    public Image drone = null!;
    public Text code = null!;
    public Text steps = null!;
    public PrizeTag prize = null!;
    public GameObject done = null!;
    public GameObject locked = null!;
    public Button button = null!;

    internal void Show(Mission mission, Action<Mission> open)
    {
        bool isOpen = mission.Obstacle == null;
        frame.Sprite = Sprite.Load(isOpen && !mission.IsPassed ? "ui/panel-card-selected" : "ui/panel-card");
        picture.Sprite = mission.Picture;
        picture.Color = drone.Color = isOpen ? Color.White : new Color(0.35f, 0.38f, 0.5f, 1);
        drone.GameObject.SetActive(mission.Kind == MissionKind.Drone);
        drone.Sprite = Sprite.Load($"drones/drone-{mission.Number:00}");
        code.Value = mission.Code;
        steps.Value = StepsText(mission);
        prize.Show(MissionRewards.Next(mission)[0]);
        done.SetActive(mission.IsPassed);
        locked.SetActive(!isOpen);
        button.OnClick.Set(() => open(mission));
    }

    static string StepsText(Mission mission)
    {
        if (!mission.IsReached)
            return Localize("hangar_lv", mission.Level);
        return mission.Kind == MissionKind.Drone ? $"{mission.PassedSteps}/{mission.StepCount}" : "";
    }
}
