namespace Vantorix.Game;

/// <summary>Where the "Go" buttons of quests lead.</summary>
public static class QuestWays
{
    const int LevelOfClans = 21;

    sealed record Way(Action Go, int Level = 1)
    {
        /// <summary>Replaces <see cref="Level"/> where the server's operator can change the level.</summary>
        public Func<int>? Tuned { get; init; }

        /// <summary>Whether the place exists. The server's operator can switch some of them off.</summary>
        public Func<bool> IsWanted { get; init; } = static () => true;

        public int Opens => Tuned?.Invoke() ?? Level;
    }

    static NewQuestManager Asked => NewQuestManager.instance;

    static Way To(string scene, int level = 1) => new(() => Load(scene), level);

    static readonly Dictionary<GoSceneQuest, Way> Ways = new()
    {
        [GoSceneQuest.Campain] = To("ChoseLevel"),
        [GoSceneQuest.Boss] = new(static () => Load("ChoseLevel", Asked.isGoBoss = true)),
        [GoSceneQuest.Endless] = new(static () => Load("ChoseLevel", Asked.isGoEndless = true)) { Tuned = static () => ItemManager.unlock_endless_level },
        [GoSceneQuest.PVP] = To("EndLessChose", GAMESTATE.LEVEL_PVP_UNLOCK),
        [GoSceneQuest.Upgrade] = To("Upgrade") with { Go = GoToRaise },
        [GoSceneQuest.Miniship] = new(static () => Load("Upgrade", Asked.isGoMiniship = true)),
        [GoSceneQuest.Spin] = new(static () => SpinController.Show(SpinController.Type.Spin), SpinController.FirstLevel),
        [GoSceneQuest.Chest] = new(static () => SpinController.Show(SpinController.Type.Chest), SpinController.FirstLevel),
        [GoSceneQuest.Shop] = new(static () => DialogShop.Show(3, true, null)),
        [GoSceneQuest.Video] = new(static () => DialogShop.Show(0, true, null)),
        // Every free reward counts for this quest. If those of "Free today" are not ready, the shop may have one.
        [GoSceneQuest.WatchVideoItem] = new(static () =>
        {
            if (HomeWays.Free.IsThere && (FreeToday.HasNews || ShopGifts.ReadyCrystals == 0))
                UIVideoRecord.Show();
            else
                DialogShop.Show(3, true, null);
        }),
        [GoSceneQuest.WatchEnergy] = new(PopupBonusEnergy.Show),
        [GoSceneQuest.Clan] = To("ClanHome", LevelOfClans) with { IsWanted = HomeWays.Clan.IsWanted },
        // The quest asks for the mode of the day. Until the first of these modes is unlocked, there is nothing to play.
        [GoSceneQuest.Daily_Event] = new(static () => UIEventList.Instance.Show(), HomeWays.ShipMissions.Level),
        [GoSceneQuest.Home] = To("Home"),
        [GoSceneQuest.Share_Invite] = new(static () => InviteFriends.Show(false, null), HomeWays.Friends.Level),
    };

    /// <summary>Opens the hangar with a ship that can be upgraded. Otherwise it would start with a ship that is for sale.</summary>
    static void GoToRaise()
    {
        (ItemManager.shipRecommend, ItemManager.clickUpgradeHome) = (CheckNotiUpgrade.ShipToRaise, 2);
        Load("Upgrade");
    }

    /// <summary>Returns the action that opens the place; null if the quest has none, or if it is switched off or locked.</summary>
    public static Action? To(GoSceneQuest place) => Ways.TryGetValue(place, out Way? way) && way.IsWanted() && LevelOf(place) == 0 ? way.Go : null;

    /// <summary>Returns the campaign level that unlocks the place; 0 if it is unlocked.</summary>
    public static int LevelOf(GoSceneQuest place) => Ways.TryGetValue(place, out Way? way) && HomeWays.Level < way.Opens ? way.Opens : 0;

    /// <summary>Locks an entry whose place is not unlocked yet. Its button shows the level, and explains it when tapped.</summary>
    public static TaskEntry Lock(TaskEntry entry, GoSceneQuest place) => entry.State == TaskState.Open && LevelOf(place) is > 0 and var level
        ? entry with { State = TaskState.Locked, Word = Say("title_level_with_value", level), Press = () => ToastManager.instance.Show(Say(LocalizationKey.msg_pass_x_lv_campaign_first, level - 1)) }
        : entry;

    /// <summary>Loads a scene. The second parameter is ignored: it lets callers set a flag for that scene in the same expression.</summary>
    static void Load(string scene, bool _ = true)
    {
        ItemManager.isHome = false;
        PopupManager.Instance.HideAllPopup(() => WaitScene.LoadScene(scene));
    }
}
