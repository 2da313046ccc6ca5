/*
 * Shows battle news as a red dot and the clan tour's next change as a countdown, and opens both
 * features on a click. Start subscribes to OwnClanBattle.Changed before it requests the state, so
 * an immediate answer is not missed. Each change updates the dot, while Update reads the shared
 * state every frame.
 */
namespace Vantorix.Game;

/// <summary>The buttons for the clan battle and the clan tour, on the own clan's page.</summary>
public sealed class ClanBattleButtons : Component
{
    const float PollSeconds = 2;

    public GameObject BattleRedDot = null!;
    public Text TourCountdownText = null!;

    protected override void Start()
    {
        OwnClanBattle.Changed.Add(Show);
        OwnClanBattle.RequestState();
    }

    protected override void OnDestroy() => OwnClanBattle.Changed.Remove(Show);

    void Show()
    {
        BattleRedDot.SetActive(OwnClanBattle.HasNews);
        if (GameObject.IsActive)
            OwnClanBattle.ShowResultOnce();
    }

    protected override void Update()
    {
        ReadClanBattleResponse? state = OwnClanBattle.State;
        string timeLeft = state == null ? "" : OwnClanBattle.FormatTimeLeft(state.NextTourChangeTime);
        if (timeLeft != "")
        {
            TourCountdownText.Value = Localize(state!.IsTourRunning ? "boss_rush_ends" : "time_begins_in", timeLeft);
            return;
        }
        // Reached without a state or when no time is left. As this runs every frame, the pending
        // check keeps requests from piling up: one is queued, and the next only after its 2
        // seconds. A change time of 0 requests nothing.
        TourCountdownText.Value = "";
        // The countdown is over. Only the server knows when the next one ends.
        if (state is { NextTourChangeTime: > 0 } && !IsCallPending(nameof(RequestClanBattle)))
            CallLater(nameof(RequestClanBattle), PollSeconds, unscaled: true);
    }

    void RequestClanBattle() => OwnClanBattle.RequestState();

    public void ClickBattle()
    {
        SoundManager.PlayClick();
        ClanBattlePopup.Instance.Open();
    }

    public void ClickTour()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene(ClanTourScreen.SceneName);
    }
}
