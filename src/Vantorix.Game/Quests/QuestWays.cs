namespace Vantorix.Game;

/// <summary>Where the "go" of a quest leads.</summary>
public static class QuestWays
{
    static NewQuestManager Asked => NewQuestManager.instace;

    static readonly Dictionary<GoSceneQuest, (Func<bool> IsBuilt, Action Go)> Ways = new()
    {
        [GoSceneQuest.Campain] = (static () => true, static () => Load("ChoseLevel")),
        [GoSceneQuest.Boss] = (static () => true, static () => Load("ChoseLevel", Asked.isGoBoss = true)),
        [GoSceneQuest.Endless] = (static () => true, static () => Load("ChoseLevel", Asked.isGoEndless = true)),
        [GoSceneQuest.PVP] = (static () => Scenes.Exists("EndLessChose"), static () => FromLevel(GAMESTATE.LEVEL_PVP_UNLOCK, "EndLessChose")),
        [GoSceneQuest.Upgrade] = (static () => true, static () => Load("Upgrade")),
        [GoSceneQuest.Miniship] = (static () => true, static () => Load("Upgrade", Asked.isGoMiniship = true)),
        [GoSceneQuest.Spin] = (static () => HomeWays.Spin.IsOpen, static () => SpinController.Show(SpinController.Type.Spin)),
        [GoSceneQuest.Chest] = (static () => HomeWays.Spin.IsOpen, static () => SpinController.Show(SpinController.Type.Chest)),
        [GoSceneQuest.Shop] = (static () => true, static () => DialogInapp.Show(3, true, null)),
        [GoSceneQuest.Video] = (static () => true, static () => DialogInapp.Show(0, true, null)),
        [GoSceneQuest.WatchVideoItem] = (static () => HomeWays.Free.IsOpen, UIVideoRecord.Show),
        [GoSceneQuest.WatchEnergy] = (static () => true, PopupBonusEnergy.Show),
        [GoSceneQuest.Clan] = (static () => Scenes.Exists("ClanHome"), static () => FromLevel(21, "ClanHome")),
        [GoSceneQuest.Daily_Event] = (static () => HomeWays.Events.IsOpen, static () => UIEventList.Instance.Show()),
        [GoSceneQuest.Home] = (static () => true, static () => Load("Home")),
    };

    /// <summary>None for a quest without a place of its own, or whose place is not built yet.</summary>
    public static Action? To(GoSceneQuest place) => Ways.TryGetValue(place, out (Func<bool> IsBuilt, Action Go) way) && way.IsBuilt() ? way.Go : null;

    /// <summary>What the next scene shall open is said beforehand.</summary>
    static void Load(string scene, bool _ = true)
    {
        ItemManager.isHome = false;
        PopupManager.Instance.HideAllPopup(() => WaitScene.LoadScene(scene));
    }

    static void FromLevel(int level, string scene)
    {
        if (DecodeData.Get(GAMESTATE.LEVEL) < level)
            ToastManager.instance.Show(LocalizationManager.Instance.GetLocalizedValue(LocalizationKey.msg_pass_x_lv_campaign_first, level));
        else
            Load(scene);
    }
}
