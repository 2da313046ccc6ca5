using System.Globalization;

namespace Vantorix.Game;

/// <summary>Over the battle: how far everybody is, who wears the crown, how much time is left, and whatever one should know of the others.</summary>
public sealed class MatchPanel : Component
{
    const float Beat = 0.2f, NewsTime = 2.4f, CrownTime = 0.45f, CrownHeight = 0.38f;
    const int HalfMinute = 30, LastSeconds = 10;

    /// <summary>Until then everybody leads in turn.</summary>
    const int FirstLead = 2;

    static readonly Color Calm = Color.White, Hurry = Color.Hex("#FF8A6A"), Good = Color.Hex("#8DF2AE"), Bad = Color.Hex("#FFB08A");

    public MatchChip[] chips = [];
    public Transform crown = null!;
    public Text txtClock = null!, txtLast = null!, txtNews = null!, txtChase = null!;
    public GameObject chase = null!;
    public Meter chaseBar = null!;

    MatchFlow match = null!;
    int own, leader, lastSecond = int.MaxValue;
    float newsUntil;
    bool wasSeen, hasBegun;

    protected override void Start()
    {
        crown.GameObject.SetActive(false);
        chase.SetActive(false);
        if (MatchFlow.Current is not { } current)
            return;
        match = current;
        ClearTheSky();
        InvokeRepeating(nameof(Show), 0, Beat, unscaled: true);
    }

    /// <summary>Where a player is shown; none before he is.</summary>
    public static Vector2? PlaceOf(int seat) => GameObject.FindFirst<MatchPanel>()?.chips.FirstOrDefault(chip => chip.Seat == seat)?.Transform.Position;

    /// <summary>The own wave stands on the own chip, points for shots decide nothing, and the button does not pause but leaves.</summary>
    static void ClearTheSky()
    {
        GameObject.FindFirst<LevelChontroller>()?.GameObject.SetActive(false);
        if (UIGameplay.instance is not { } screen)
            return;
        screen.scoreController?.GameObject.SetActive(false);
        if (screen.btnPause?.Transform.Find("Icon")?.GameObject.Get<Image>() is { } icon)
            icon.Sprite = Sprite.Load("icons/logout");
    }

    void Show()
    {
        if (!match.IsAlive() || match.Me is not { } me)
            return;
        own = match.SideOf(me);
        MatchSeat[] seats = [.. match.Seats.OrderByDescending(static seat => seat.IsMe).ThenBy(seat => match.SideOf(seat) != own).ThenBy(static seat => seat.Number)];
        for (int i = 0; i < chips.Length; i++)
        {
            chips[i].GameObject.SetActive(i < seats.Length);
            if (i < seats.Length)
                TellOf(seats[i], chips[i].Show(seats[i], match.Terms.Form));
        }
        bool isFlight = match.State.phase == MatchPhase.Flying && match.Outcome == null;
        if (isFlight && !hasBegun)
            Tell(Say("match_go"), Good, "match-go");
        hasBegun |= isFlight;
        ShowClock(isFlight);
        ShowChase(isFlight);
        if (isFlight && match.Seats.Any(static seat => seat.Run.wave >= FirstLead))
            Crown(match.Seats[0], Array.FindIndex(seats, seat => seat.Number == match.Seats[0].Number));
        if (Time.UnscaledNow > newsUntil)
            txtNews.Value = "";
        wasSeen = true;
    }

    /// <summary>What has happened to somebody since the last look.</summary>
    void TellOf(MatchSeat seat, MatchChipNews news)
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
                Tell(Say(seat.Exit == MatchExit.Left ? "match_left" : "match_out", name), match.SideOf(seat) == own ? Bad : Good, "match-out");
                break;
            case MatchChipNews.Away:
                Tell(Say("match_away", name), Bad, "match-hurt");
                break;
        }
    }

    void Tell(string words, Color colour, string sound)
    {
        (txtNews.Value, txtNews.Color, newsUntil) = (words, colour, (float)Time.UnscaledNow + NewsTime);
        txtNews.Transform.LocalScale = new Vector2(1.35f);
        txtNews.Transform.TweenScale(1, 0.25f).Ease(Ease.OutBack).Unscaled();
        SoundManager.Instance.PlaySoundUI(sound, isOneShot: true);
    }

    /// <summary>It jumps from head to head.</summary>
    void Crown(MatchSeat first, int place)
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
            Tell(Say(match.Terms.Form.Team > 1 ? "match_lead_ours" : "match_lead_own"), Good, "match-lead");
        else if (isFirst || (before != null && match.SideOf(before) == own))
            Tell(Say("match_lead_other", Text.Escape(first.Card.name)), Bad, "match-behind");
    }

    void ShowClock(bool isFlight)
    {
        int left = isFlight ? (int)Math.Ceiling(match.Left) : 0;
        txtClock.Value = isFlight ? TimeSpan.FromSeconds(left).ToString("m\\:ss", CultureInfo.InvariantCulture) : "";
        txtLast.Value = isFlight && left <= LastSeconds ? $"{left}" : "";
        txtClock.Color = left > HalfMinute ? Calm : Hurry;
        if (!isFlight || left >= lastSecond)
        {
            lastSecond = isFlight ? Math.Min(lastSecond, left) : int.MaxValue;
            return;
        }
        if (left <= HalfMinute && lastSecond is > HalfMinute and < int.MaxValue)
            Tell(Say("match_half_minute"), Hurry, "match-hurry");
        lastSecond = left;
        if (left > HalfMinute)
            return;
        Beaten(txtClock.Transform, 1.4f);
        if (left > LastSeconds)
            return;
        Beaten(txtLast.Transform, 1.5f);
        SoundManager.Instance.PlaySoundUI("match-clock", isOneShot: true);
    }

    static void Beaten(Transform clock, float size)
    {
        clock.LocalScale = new Vector2(size);
        clock.TweenScale(1, 0.5f).Unscaled();
    }

    /// <summary>A fallen leader can still be overtaken, and who has fallen himself waits for the end.</summary>
    void ShowChase(bool isFlight)
    {
        double? left = isFlight ? match.TimeToOvertake : null;
        bool hasFallen = isFlight && match.Me is { Run: { n: > 0, lives: <= 0 } };
        chase.SetActive(left != null || hasFallen);
        if (!chase.ActiveSelf)
            return;
        bool isAhead = match.SideOf(match.Seats[0]) == own;
        string name = Text.Escape(match.Seats[0].Card.name);
        txtChase.Value = left == null ? Say("match_wait_end") : isAhead ? Say("match_hold") : hasFallen ? Say("match_wait_end") : Say("match_chase", name, match.Seats[0].Run.wave);
        chaseBar.GameObject.SetActive(left != null);
        if (left is { } seconds)
            chaseBar.Show((float)(seconds / MatchRules.TimeToOvertake), $"{Math.Ceiling(seconds)}", isAhead ? "green" : "red");
    }
}
