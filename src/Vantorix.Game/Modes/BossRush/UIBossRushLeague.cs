/*
 * Draws the league table from RushState.topRushLeague and myRushRank, which must be filled before
 * Show because nothing here requests them. Show gives each score a UIPlayerBossRaid row and hides
 * the rows left over. Update keeps the countdown current and closes the table when the season
 * ends.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The table of the player's league of ten, with promotions and relegations.</summary>
public sealed class UIBossRushLeague : SingletonPopup<UIBossRushLeague>
{
    public Text txtLeague = null!;
    public Text txtTimeEnd = null!;
    public Image imgLeague = null!;
    public UIPlayerBossRaid[] playerTop = [];
    public Button btnClose = null!;
    public Button btnAwards = null!;

    public void Show()
    {
        // A league number outside the valid range is shown as the nearest league.
        int league = Math.Clamp(GAMESTATE.raidLeague.league, 1, RushLadder.Leagues);
        btnClose.OnClick.Set(Hide);
        btnAwards.OnClick.Set(static () => UIBossRushLeagueInfo.Instance.Show(isClaim: false));
        txtLeague.Value = Localize(UIBossRush.LeagueName(league));
        imgLeague.Sprite = UIBossRush.LeagueIcon(league);
        for (int i = 0; i < playerTop.Length; i++)
        {
            // The position in the list is the place. With 10 rows and 7 scores, the last 3 rows
            // get null and are hidden.
            BossRushScore? player = RushState.topRushLeague.ElementAtOrDefault(i);
            playerTop[i].GameObject.SetActive(player != null);
            // The last argument is the change of league at this place: moving from league 2 to 3
            // gives 1, staying gives 0, and dropping to 1 gives -1.
            if (player != null)
                playerTop[i]
                    .SetInfo(
                        i + 1,
                        player,
                        RushState.myRushRank == i + 1,
                        RushLadder.LeagueAfter(league, i + 1) - league
                    );
        }
        ShowOnTop();
    }

    protected override void Update()
    {
        TimeSpan left = GAMESTATE.raidLeague.Left;
        string time = Localize("rush_ends", EventTime.Text(left));
        if (txtTimeEnd.Value != time)
            txtTimeEnd.Value = time;
        // The next season has other leagues, so this closes together with the lobby.
        if (left <= TimeSpan.Zero)
            Hide();
    }
}

/// <summary>A row of the league table.</summary>
public sealed class UIPlayerBossRaid : Component
{
    public Image imgBg = null!;
    public Image face = null!;
    public Image imgFlag = null!;
    public Image medal = null!;
    public Text txtPlace = null!;
    public Text txtName = null!;
    public Text txtPoint = null!;
    public GameObject upLeague = null!;
    public GameObject downLeague = null!;

    public void SetInfo(int place, BossRushScore data, bool isPlayer, int move)
    {
        imgBg.Sprite = Sprite.Load(isPlayer ? "ui/panel-card-selected" : "ui/panel-card");
        // Rows are filled anew on each Show, so the medal must be switched off as well as on.
        // Places from 4 on show a number instead.
        medal.GameObject.SetActive(place <= 3);
        if (place <= 3)
            medal.Sprite = Sprite.Load("icons/rank-" + place);
        txtPlace.Value = place <= 3 ? "" : place.ToString(CultureInfo.InvariantCulture);
        face.Sprite = Avatars.Picture(data.ava);
        FlagManager.Show(imgFlag, data.cc);
        this.OpenOnTap(data.id);
        // Escaped so that a player's name appears as plain text and is not read as markup.
        txtName.Value = Text.Escape(data.n);
        txtName.Color = isPlayer ? Color.Hex("#FFE08A") : Color.White;
        txtPoint.Value = Number(data.p);
        // Only the sign of the move counts; 0 hides both marks.
        upLeague.SetActive(move > 0);
        downLeague.SetActive(move < 0);
    }
}
