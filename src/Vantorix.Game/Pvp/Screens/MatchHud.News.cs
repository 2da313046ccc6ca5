namespace Vantorix.Game;

// Announces what happens to the other players with a text and a sound, and moves the crown to the leader.
public sealed partial class MatchHud
{
    const float NewsSeconds = 2.4f;
    const float CrownSeconds = 0.45f;
    const float CrownHeight = 0.38f;

    /// <summary>Announces what has happened to a player since the last update.</summary>
    void AnnounceNews(MatchSeat seat, MatchPlayerNews news)
    {
        if (!hasUpdated || seat.IsMe || match.Outcome != null)
            return;
        string name = Text.Escape(seat.Card.Name);
        switch (news)
        {
            case MatchPlayerNews.LostShip:
                SoundManager.Instance.PlayInterfaceSound("match-hurt", isOneShot: true);
                break;
            case MatchPlayerNews.Out:
                ShowNews(
                    Localize(seat.Exit == MatchExit.Left ? "match_left" : "match_out", name),
                    match.Players.GetTeam(seat) == ownTeam ? BadNewsColor : GoodNewsColor,
                    "match-out"
                );
                break;
            case MatchPlayerNews.LostConnection:
                ShowNews(Localize("match_away", name), BadNewsColor, "match-hurt");
                break;
        }
    }

    /// <summary>
    /// Players who are too many waves behind are out. This warns the player when only one more wave is missing until
    /// then, once each time this happens.
    /// </summary>
    void WarnFarBehind(MatchSeat me)
    {
        int leadingWaves = MatchResultExplanation.CountTeamWaves(match.Players.Seats, match.Players.Leader.Team);
        int wavesBehind = leadingWaves - MatchResultExplanation.CountTeamWaves(match.Players.Seats, me.Team);
        bool isInDanger = me.Progress.ShipsLeft > 0 && wavesBehind == MatchRules.MaxWavesBehind - 1;
        if (isInDanger && !hasWarnedFarBehind)
            ShowNews(Localize("match_far_behind"), BadNewsColor, "match-hurry");
        hasWarnedFarBehind = isInDanger;
    }

    /// <summary>Shows a text for a few seconds, with a sound.</summary>
    void ShowNews(string text, Color colour, string sound)
    {
        NewsText.Value = text;
        NewsText.Color = colour;
        newsShownUntil = (float)Time.UnscaledNow + NewsSeconds;
        NewsText.Transform.LocalScale = new Vector2(1.35f);
        NewsText.Transform.TweenScale(1, 0.25f).Ease(Ease.OutBack).RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound(sound, isOneShot: true);
    }

    /// <summary>Moves the crown if another player has taken the lead, and announces it.</summary>
    /// <param name="panelIndex">Index of the leader's panel.</param>
    void CrownLeader(int panelIndex)
    {
        MatchSeat newLeader = match.Players.Leader;
        if (newLeader.Number == crownedSeat || panelIndex < 0)
            return;
        MatchSeat? oldLeader = match.Players.Seats.FirstOrDefault(seat => seat.Number == crownedSeat);
        bool isFirstLeader = crownedSeat == 0;
        crownedSeat = newLeader.Number;
        MoveCrown(PlayerPanels[panelIndex], isFirstLeader);
        AnnounceLeader(newLeader, oldLeader, isFirstLeader);
    }

    void MoveCrown(MatchPlayerPanel panel, bool isFirstLeader)
    {
        Vector2 target = panel.Transform.Position + new Vector2(0, CrownHeight);
        if (isFirstLeader)
            LeaderCrown.Position = target;
        LeaderCrown.GameObject.SetActive(true);
        LeaderCrown.TweenJump(target, 0.5f, 1, CrownSeconds).RunWhilePaused();
    }

    /// <summary>Announces the new leader only if the player's own team gains or loses the lead.</summary>
    void AnnounceLeader(MatchSeat newLeader, MatchSeat? oldLeader, bool isFirstLeader)
    {
        int newTeam = match.Players.GetTeam(newLeader);
        int? oldTeam = oldLeader == null ? null : match.Players.GetTeam(oldLeader);
        if (oldTeam == newTeam)
            return;
        if (newTeam == ownTeam)
        {
            string text = Localize(match.Terms.Format.PlayersPerTeam > 1 ? "match_lead_ours" : "match_lead_own");
            ShowNews(text, GoodNewsColor, "match-lead");
        }
        else if (isFirstLeader || oldTeam == ownTeam)
        {
            ShowNews(Localize("match_lead_other", Text.Escape(newLeader.Card.Name)), BadNewsColor, "match-behind");
        }
    }
}
