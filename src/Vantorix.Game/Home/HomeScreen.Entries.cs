namespace Vantorix.Game;

// The buttons of the home screen, and which of them are shown.
public partial class HomeScreen
{
    const float RefreshInterval = 0.5f;

    public Transform? TopEntries;
    public Transform? MiddleEntries;
    public Transform? BottomEntries;
    public Transform? LeftEntries;
    public Transform? RightEntries;

    /// <summary>Opens the list of entries for which there is no room.</summary>
    public Button? MoreButton;
    public GameObject? MoreRedDot;

    readonly List<HomeEntryButton> buttons = [];

    /// <summary>
    /// The last pressed button of each area. It stays visible, so that the player finds it again after returning from
    /// another scene.
    /// </summary>
    static readonly Dictionary<HomePlace, HomeEntry> LastPressed = [];

    static HomeScreen() => World.OnReset(LastPressed.Clear);

    /// <summary>Available entries without a visible button.</summary>
    public IEnumerable<HomeEntry> HiddenEntries =>
        buttons
            .Where(static button => !button.GameObject.IsActiveSelf && button.Entry.IsAvailable)
            .Select(static button => button.Entry);

    public HomeEntryButton? FindButton(HomeEntry entry) => buttons.Find(button => button.Entry == entry);

    void CreateEntryButtons()
    {
        (HomePlace Place, Transform? Parent, string Template)[] places =
        [
            (HomePlace.Top, TopEntries, "UI/HomeTopButton"),
            (HomePlace.Middle, MiddleEntries, "UI/HomeMiddleButton"),
            (HomePlace.Bottom, BottomEntries, "UI/HomeBottomButton"),
            (HomePlace.Left, LeftEntries, "UI/HomeSideButton"),
            (HomePlace.Right, RightEntries, "UI/HomeSideButton"),
        ];
        foreach ((HomePlace place, Transform? parent, string template) in places)
        {
            if (parent == null)
                continue;
            foreach (HomeEntry entry in HomeEntries.All.Where(entry => entry.Place == place))
            {
                HomeEntryButton button = HomeEntryButton.Create(entry, template, parent);
                button
                    .Get<Button>()!
                    .Clicked.SetOnlyListener(() =>
                    {
                        LastPressed[entry.Place] = entry;
                        entry.Open();
                    });
                buttons.Add(button);
            }
        }
        MoreButton?.Clicked.SetOnlyListener(static () => MoreEntriesPopup.Instance.Show());
        ArrangeEntries();
        foreach ((_, Transform? parent, _) in places)
            parent?.GameObject.Get<LayoutGroup>()?.RebuildNow();
        CallRepeatedly(nameof(RefreshEntries), RefreshInterval, RefreshInterval, unscaled: true);
    }

    /// <summary>
    /// Updates the buttons. While the player uses the mouse or the keys, no button is replaced, so that a click does
    /// not hit the wrong one.
    /// </summary>
    public void RefreshEntries()
    {
        if (Input.IsIdle || IsCovered)
            ArrangeEntries();
        else
            buttons
                .FindAll(static button => button.GameObject.IsActiveSelf)
                .ForEach(static button => button.Refresh(isShown: true));
    }

    /// <summary>Whether something covers the buttons. Nobody can hit a wrong one then.</summary>
    static bool IsCovered =>
        PopupManager.Instance.OpenPopups.Exists(static popup => popup.IsShown)
        || RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;

    void ArrangeEntries()
    {
        foreach (IGrouping<HomePlace, HomeEntryButton> area in buttons.GroupBy(static button => button.Entry.Place))
        {
            HashSet<HomeEntryButton> shown = ChooseShownButtons(area);
            ReuseSlots(area, shown);
            foreach (HomeEntryButton button in area)
                button.Refresh(isShown: shown.Contains(button));
            bool hasFreeSlot = shown.Count < HomeEntries.GetMaxButtons(area.Key);
            if (area.Key == HomePlace.Bottom && hasFreeSlot)
                ShowNextLockedEntry(area);
        }
        MoreButton?.GameObject.SetActive(HiddenEntries.Any());
        MoreRedDot?.SetActive(HiddenEntries.Any(static entry => entry.HasRedDot));
    }

    /// <summary>The last pressed entry of an area has priority, then those with news.</summary>
    static HashSet<HomeEntryButton> ChooseShownButtons(IGrouping<HomePlace, HomeEntryButton> area) =>
        [
            .. area.Where(static button => button.Entry.IsAvailable)
                .OrderByDescending(button =>
                    button.Entry == LastPressed.GetValueOrDefault(area.Key) && button.GameObject.IsActiveSelf
                )
                .ThenByDescending(static button => button.Entry.Urgency)
                .Take(HomeEntries.GetMaxButtons(area.Key)),
        ];

    /// <summary>Shows the next entry to be unlocked, so that the player has something to look forward to.</summary>
    static void ShowNextLockedEntry(IEnumerable<HomeEntryButton> area) =>
        area.FirstOrDefault(static button => !button.Entry.IsUnlocked)?.Refresh(isShown: true);

    /// <summary>
    /// Puts each new button into the slot of a removed one, so that no button moves while the player is about to press
    /// it.
    /// </summary>
    static void ReuseSlots(IEnumerable<HomeEntryButton> area, HashSet<HomeEntryButton> shown)
    {
        // A locked entry is not removed: it only fills a free slot, and stays there.
        HomeEntryButton[] removed =
        [
            .. area.Where(button =>
                button.GameObject.IsActiveSelf && button.Entry.IsUnlocked && !shown.Contains(button)
            ),
        ];
        HomeEntryButton[] added = [.. area.Where(button => !button.GameObject.IsActiveSelf && shown.Contains(button))];
        foreach ((HomeEntryButton old, HomeEntryButton next) in removed.Zip(added))
        {
            int slot = old.Transform.SiblingIndex;
            old.Transform.SiblingIndex = next.Transform.SiblingIndex;
            next.Transform.SiblingIndex = slot;
        }
    }
}
