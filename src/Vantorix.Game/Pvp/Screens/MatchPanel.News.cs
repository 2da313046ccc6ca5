namespace Vantorix.Game;

// Announces what happens to the other players with a text and a sound, and moves the crown to the leader.
public sealed partial class MatchPanel
{
    const float NewsSeconds = 2.4f;
    const float CrownSeconds = 0.45f;
    const float CrownHeight = 0.38f;

    /// <summary>Announces what has happened to a player since the last update.</summary>
    void AnnounceNews(MatchSeat seat, MatchChipNews news)
    {
        if (!hasUpdated || seat.IsMe || match.Outcome != null)
            return;
        string name = Text.Escape(seat.Card.name);
        switch (news)
        {
            case MatchChipNews.LostShip:
                SoundManager.Instance.PlaySoundUI("match-hurt", isOneShot: true);
                break;
            case MatchChipNews.Fallen:
                ShowNews(
                    Localize(seat.Exit == MatchExit.Left ? "match_left" : "match_out", name),
                    match.SideOf(seat) == own ? Bad : Good,
                    "match-out"
                );
                break;
            case MatchChipNews.Away:
                ShowNews(Localize("match_away", name), Bad, "match-hurt");
                break;
        }
    }

    /// <summary>
    /// Warns the player who is one wave away from being out for being too far behind. The warning appears once each
    /// time this happens.
    /// </summary>
    void WarnFarBehind(MatchSeat me)
    {
        int leadingWaves = MatchReason.WavesOf(match.Seats, match.Seats[0].Side);
        int wavesBehind = leadingWaves - MatchReason.WavesOf(match.Seats, me.Side);
        bool isInDanger = me.Run.lives > 0 && wavesBehind == MatchRules.FarBehind - 1;
        if (isInDanger && !isWarned)
            ShowNews(Localize("match_far_behind"), Bad, "match-hurry");
        isWarned = isInDanger;
    }

    void ShowNews(string text, Color colour, string sound)
    {
        txtNews.Value = text;
        txtNews.Color = colour;
        newsUntil = (float)Time.UnscaledNow + NewsSeconds;
        txtNews.Transform.LocalScale = new Vector2(1.35f);
        txtNews.Transform.TweenScale(1, 0.25f).Ease(Ease.OutBack).Unscaled();
        SoundManager.Instance.PlaySoundUI(sound, isOneShot: true);
    }

    /// <summary>
    /// Moves the crown to the new leader. This is announced only if the player's own side gains or loses the lead.
    /// </summary>
    /// <param name="chip">Index of the new leader's chip.</param>
    void MoveCrown(MatchSeat newLeader, int chip)
    {
        if (newLeader.Number == leader || chip < 0)
            return;
        MatchSeat? oldLeader = match.Seats.FirstOrDefault(seat => seat.Number == leader);
        bool isFirstLeader = leader == 0;
        leader = newLeader.Number;
        Vector2 target = chips[chip].Transform.Position + new Vector2(0, CrownHeight);
        if (isFirstLeader)
            crown.Position = target;
        crown.GameObject.SetActive(true);
        crown.TweenJump(target, 0.5f, 1, CrownSeconds).Unscaled();
        int newSide = match.SideOf(newLeader);
        int? oldSide = oldLeader == null ? null : match.SideOf(oldLeader);
        if (oldSide == newSide)
            return;
        if (newSide == own)
            ShowNews(Localize(match.Terms.Form.Team > 1 ? "match_lead_ours" : "match_lead_own"), Good, "match-lead");
        else if (isFirstLeader || oldSide == own)
            ShowNews(Localize("match_lead_other", Text.Escape(newLeader.Card.name)), Bad, "match-behind");
    }
}
