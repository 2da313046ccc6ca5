namespace Vantorix.Game;

/// <summary>Where one waits until all seats are taken. Whoever leaves here has lost nothing.</summary>
public sealed class MatchRoom : Component, IBackStep
{
    public MatchSeatView[] seats = [];
    public Text txtCount = null!;

    protected override void Start()
    {
        if (MatchFlow.Current is not { } match)
        {
            WaitScene.LoadScene(MatchHub.Scene);
            return;
        }
        match.Changed.Add(Show);
        Show();
    }

    protected override void OnDestroy() => MatchFlow.Current?.Changed.Remove(Show);

    void Show()
    {
        MatchFlow match = MatchFlow.Current!;
        for (int i = 0; i < seats.Length; i++)
        {
            seats[i].GameObject.SetActive(i < match.Terms.Form.Seats);
            if (i < match.Seats.Count)
                seats[i].Show(match.Seats[i], Number(match.Seats[i].Card.power));
            else
                seats[i].ShowFree(Say("pvp_wait_opponent"));
        }
    }

    protected override void Update()
    {
        string left = MatchFlow.Current is { State.phase: MatchPhase.Counting } match ? $"{Math.Ceiling(match.Left)}" : "";
        if (left != txtCount.Value && left != "")
            SoundManager.Instance.PlaySoundUI("count", isOneShot: true);
        txtCount.Value = left;
    }

    public void ClickLeave() => MatchFlow.Current?.AskToLeave();

    bool IBackStep.GoBack()
    {
        ClickLeave();
        return true;
    }
}
