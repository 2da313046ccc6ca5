/*
 * Queues the features that newly passed levels have opened and shows them one by one in a panel.
 * CheckShowNewFeature marks a due stage as announced in Prefs, fills the queue from it and shows
 * the first entry. Closing the panel, by click or back key, calls it again until the queue and the
 * due stages run out.
 */
namespace Vantorix.Game;

// A panel tells once what has opened since.
public sealed partial class UIHomeButton : IBackStep
{
    const string StageKey = "FeatureStage";
    const int LastLevel = 25;

    public GameObject? panelNewFeature;
    public Image? imgFeature;
    public Text? txtFeature;

    /// <summary>By stage: the level that must be passed, and what is new. What is not built yet is passed over.</summary>
    static readonly (int Above, (string Picture, string Text, Func<bool> IsOpen)[] Features)[] Stages =
    [
        (4, [("icons/boss", "btn_boss", static () => Scenes.Exists("BossCampaign")), ("icons/shop", "home_shop", static () => !Unbuilt.Is<DialogInapp>()), ("icons/quest", "home_tasks", static () => Scenes.Exists("DailyTask"))]),
        (8, [("icons/talent", "home_talents", static () => Scenes.Exists("Card"))]),
        (12, [("icons/endless", "btn_endless", static () => Scenes.Exists("EndLess")), ("icons/versus", "btn_multiplayer", static () => Scenes.Exists("EndLessChose"))]),
        (20, [("icons/clan", "home_clan", static () => Scenes.Exists("ClanHome")), ("icons/trophy", "title_leaderboard", static () => Scenes.Exists("NewLeaderBoard"))]),
    ];

    readonly Queue<(string Picture, string Text)> waiting = [];

    /// <summary>Stages count from 1.</summary>
    public static int GetStageShow(int stage) => Prefs.GetInt(StageKey + stage);

    public static void SetStageShow(int stage, int value) => Prefs.SetInt(StageKey + stage, value);

    public bool IsShowNewFeature() => lvCheck <= LastLevel && NextStage() > 0;

    /// <summary>
    /// FindIndex gives -1 when nothing is due, so adding 1 yields 0 for none and otherwise the
    /// stage number. Level 9 without any marks gives 1, then 2 once stage 1 is marked, then 0,
    /// since 9 is not above 12.
    /// </summary>
    int NextStage() => Array.FindIndex(Stages, stage => lvCheck > stage.Above && GetStageShow(Array.IndexOf(Stages, stage) + 1) == 0) + 1;

    public void CheckShowNewFeature()
    {
        // A stage with no open feature leaves the queue empty, so the loop moves on to the next
        // one. It ends because each pass marks its stage.
        while (waiting.Count == 0 && NextStage() is > 0 and var stage)
        {
            SetStageShow(stage, 1);
            foreach ((string picture, string text, _) in Stages[stage - 1].Features.Where(static f => f.IsOpen()))
                waiting.Enqueue((picture, text));
        }
        if (!waiting.TryDequeue(out (string Picture, string Text) next) || panelNewFeature == null)
            return;
        imgFeature!.Sprite = Sprite.Load(next.Picture);
        txtFeature!.Value = LocalizationManager.Instance.GetLocalizedValue(next.Text);
        panelNewFeature.SetActive(true);
    }

    bool IBackStep.GoBack()
    {
        // Read before closing, because ClickTapClose may open the panel again for the next
        // feature.
        bool isOpen = panelNewFeature is { ActiveSelf: true };
        if (isOpen)
            ClickTapClose();
        return isOpen;
    }

    public void ClickTapClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        panelNewFeature?.SetActive(false);
        CheckShowNewFeature();
    }
}
