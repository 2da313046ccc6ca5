/*
 * Reveals the result panel once the current match has an outcome, and refills it at each later
 * change of the match, so that a player's wish for another battle shows up while it is open. Start
 * subscribes Show and also calls it directly, in case the outcome is already there.
 */
namespace Vantorix.Game;

/// <summary>How the match came out, and whether one flies another.</summary>
public sealed class MatchResult : Component
{
    public GameObject panel = null!;
    public MatchSeatView[] seats = [];
    public Text txtTitle = null!, txtNote = null!;
    public Button btnAgain = null!;

    MatchFlow match = null!;

    protected override void Start()
    {
        panel.SetActive(false);
        if (MatchFlow.Current is not { } current)
            return;
        match = current;
        match.Changed.Add(Show);
        Show();
    }

    protected override void OnDestroy()
    {
        if (match.IsAlive())
            match.Changed.Remove(Show);
    }

    void Show()
    {
        if (match.Outcome is not { } outcome)
            return;
        // A panel still hidden marks the first showing, so later changes don't restart the music.
        // This check must therefore stay ahead of the activation below.
        if (!panel.ActiveSelf && outcome != MatchOutcome.CalledOff)
            SoundManager.Instance.PlayMusic(outcome == MatchOutcome.Won ? GAMESTATE.MUSIC_VICTORY2 : GAMESTATE.MUSIC_DEFEAT, false);
        panel.SetActive(true);
        txtTitle.Value = Say(outcome switch { MatchOutcome.Won => "match_won", MatchOutcome.Lost => "match_lost", _ => "match_called_off" });
        txtNote.Value = outcome == MatchOutcome.CalledOff ? Say("match_given_back") : "";
        for (int i = 0; i < seats.Length; i++)
        {
            // Views without a seat are hidden: with 4 views and 2 seats, views 2 and 3.
            seats[i].GameObject.SetActive(i < match.Seats.Count);
            if (i < match.Seats.Count)
                seats[i].Show(match.Seats[i], match.Seats[i].WantsAgain ? Say("battle_again") : Say("battle_wave_reached", match.Seats[i].Run.wave));
        }
        btnAgain.Dim(!match.MayWishAgain);
    }

    public void ClickAgain() => match.WishAgain();

    public void ClickLeave() => match.AskToLeave();
}
