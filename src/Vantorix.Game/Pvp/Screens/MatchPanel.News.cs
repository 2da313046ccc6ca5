namespace Vantorix.Game;

// Announces what happens to the other players with a text and a sound, and moves the crown to the leader.
public sealed partial class MatchPanel
{
    const float NewsTime = 2.4f;
    const float CrownTime = 0.45f;
    const float CrownHeight = 0.38f;

    /// <summary>Announces what has happened to a player since the last update.</summary>
    void AnnounceNews(MatchSeat seat, MatchChipNews news)
    {
        if (!wasSeen || seat.IsMe || match.Outcome != null)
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
        bool isFar =
            me.Run.lives > 0
            && MatchReason.WavesOf(match.Seats, match.Seats[0].Side) - MatchReason.WavesOf(match.Seats, me.Side)
                == MatchRules.FarBehind - 1;
        if (isFar && !isWarned)
            ShowNews(Localize("match_far_behind"), Bad, "match-hurry");
        isWarned = isFar;
    }

    void ShowNews(string words, Color colour, string sound)
    {
        txtNews.Value = words;
        txtNews.Color = colour;
        newsUntil = (float)Time.UnscaledNow + NewsTime;
        txtNews.Transform.LocalScale = new Vector2(1.35f);
        txtNews.Transform.TweenScale(1, 0.25f).Ease(Ease.OutBack).Unscaled();
        SoundManager.Instance.PlaySoundUI(sound, isOneShot: true);
    }

    /// <summary>
    /// Moves the crown to the new leader. This is announced only if the player's own side gains or loses the lead.
    /// </summary>
    void MoveCrown(MatchSeat first, int place)
    {
        if (first.Number == leader || place < 0)
            return;
        MatchSeat? before = match.Seats.FirstOrDefault(seat => seat.Number == leader);
        bool isFirst = leader == 0;
        leader = first.Number;
        Vector2 to = chips[place].Transform.Position + new Vector2(0, CrownHeight);
        if (isFirst)
            crown.Position = to;
        crown.GameObject.SetActive(true);
        crown.TweenJump(to, 0.5f, 1, CrownTime).Unscaled();
        bool isOurs = match.SideOf(first) == own;
        if (before != null && match.SideOf(before) == match.SideOf(first))
            return;
        if (isOurs)
            ShowNews(Localize(match.Terms.Form.Team > 1 ? "match_lead_ours" : "match_lead_own"), Good, "match-lead");
        else if (isFirst || (before != null && match.SideOf(before) == own))
            ShowNews(Localize("match_lead_other", Text.Escape(first.Card.name)), Bad, "match-behind");
    }
}
