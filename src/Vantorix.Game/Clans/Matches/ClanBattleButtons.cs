namespace Vantorix.Game;

/// <summary>The buttons for the clan battle and the clan tour, on the own clan's page.</summary>
public sealed class ClanBattleButtons : Component
{
    public GameObject dot = null!;
    public Text txtTour = null!;

    const float PollSeconds = 2;

    protected override void Start()
    {
        ClanMatches.Changed.Add(Show);
        ClanMatches.Read();
    }

    protected override void OnDestroy() => ClanMatches.Changed.Remove(Show);

    void Show()
    {
        dot.SetActive(ClanMatches.HasNews);
        if (GameObject.Active)
            ClanMatches.ShowEnd();
    }

    protected override void Update()
    {
        ReadClanPvPInfoResponse? state = ClanMatches.Now;
        string left = state == null ? "" : ClanMatches.TimeLeft(state.tourChange);
        if (left != "")
        {
            txtTour.Value = Localize(state!.isTourOn ? "rush_ends" : "event_begins_in", left);
            return;
        }
        txtTour.Value = "";
        // The countdown is over. Only the server knows when the next one ends.
        if (state is { tourChange: > 0 } && !IsInvoking(nameof(ReadMatches)))
            Invoke(nameof(ReadMatches), PollSeconds, unscaled: true);
    }

    void ReadMatches() => ClanMatches.Read();

    public void ClickBattle()
    {
        SoundManager.PlayClick();
        PopupPvPClan.Instance.Open();
    }

    public void ClickTour()
    {
        SoundManager.PlayClick();
        WaitScene.LoadScene(ClanTourManager.Scene);
    }
}
