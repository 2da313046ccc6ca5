/*
 * Pays and shows the result of a daily challenge, using the totals that the battle left in
 * ItemManager. OnEnable does the paying: it hides all blocks, then PayGold and ShowCollected
 * reveal those that apply, and the save follows. Start sets the result text and music and records
 * a passed difficulty. ClickHome leaves for the challenge screen, at times after a spin.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The end of a daily challenge: what was collected is paid, once a battle.</summary>
public class UiEndGameDailyChalenge : Component
{
    const int LevelsForHalfMore = 300, StartOfSpins = 4;

    /// <summary>Blocks for gold, crystals, tickets, stones and pieces.</summary>
    public List<GameObject> typeReward = [];

    public List<Image> imgStone = [];
    public Text txtNameChallenge = null!, txtResult = null!, txtTotalRewardGold = null!, txtTotalRewardCrystal = null!, txtTotalRewardTicket = null!, txtTotalRewardPiece = null!;
    public Button btnHome = null!;

    /// <summary>Set before the panel is shown.</summary>
    public bool isWin;

    bool isPaid;

    protected override void OnEnable()
    {
        // The panel can be enabled again, which must not pay a second time.
        if (isPaid)
            return;
        isPaid = true;
        typeReward.ForEach(static block => block.SetActive(false));
        PayGold();
        txtNameChallenge.Value = LocalizationManager.Instance.GetLocalizedValue("title_daily_" + ItemManager.typeChallenge.ToString().ToLowerInvariant());
        ShowCollected();
        MGEncryptedData.Save(false);
    }

    /// <summary>
    /// Adds 1/300 of the collected gold per user level, rounds down to tens, then applies the
    /// difficulty. With 1234 collected at level 150, 1.5 * 1234 = 1851 becomes 1850; difficulty 1
    /// makes it 2775 and difficulty 2 makes it 3700. The last step is not rounded to tens again.
    /// </summary>
    public static int GoldFor(int collected, int userLevel, int difficulty)
    {
        int gold = (int)((userLevel / (float)LevelsForHalfMore + 1) * collected) / 10 * 10;
        return difficulty switch { 1 => (int)(gold * 1.5f), 2 => gold * 2, _ => gold };
    }

    void PayGold()
    {
        if (ItemManager.totalRewardGold <= 0)
            return;
        int gold = GoldFor(ItemManager.totalRewardGold, GAMESTATE.Us.userLv, ItemManager.DificultMode);
        GoldInapp.UpdateGold(gold, CollectGold.DailyChalenge);
        GameManager.goldMake = gold;
        ShowBlock(0, txtTotalRewardGold, gold);
    }

    void ShowCollected()
    {
        // The bonus is added before the block is filled, so the number shown includes it. Crystals
        // show their block even at 0; the other kinds leave theirs hidden when nothing was
        // collected.
        switch (ItemManager.typeChallenge)
        {
            case TypeChallenge.Crystal:
                AddBonus(TypeRewardAll.CRYSTAL);
                ShowBlock(1, txtTotalRewardCrystal, ItemManager.totalReward);
                break;
            case TypeChallenge.Ticket:
                AddBonus(TypeRewardAll.TICKET_MINISHIP);
                if (ItemManager.totalReward > 0)
                    ShowBlock(2, txtTotalRewardTicket, ItemManager.totalReward);
                break;
            case TypeChallenge.Stone when ItemManager.totalRewardStone.Count > 0:
                typeReward[3].SetActive(true);
                for (int i = 0; i < imgStone.Count; i++)
                {
                    imgStone[i].GameObject.SetActive(i < ItemManager.totalRewardStone.Count);
                    // Stones are numbered from 1, so stone 1 maps to EVOLVE_STONE_1 itself. Stones
                    // beyond the number of images are not drawn.
                    if (i < ItemManager.totalRewardStone.Count)
                        imgStone[i].Sprite = Rewards.Icon(TypeRewardAll.EVOLVE_STONE_1 + ItemManager.totalRewardStone[i] - 1);
                }
                break;
            case TypeChallenge.Piece when ItemManager.totalReward > 0:
                ShowBlock(4, txtTotalRewardPiece, ItemManager.totalReward);
                break;
        }
    }

    /// <summary>One more on the hardest way, and half the time on the middle one.</summary>
    static void AddBonus(TypeRewardAll id)
    {
        // Fetched before the check, so the claim reaches the profile even without a bonus, and
        // with the total as it was before the bonus.
        string token = Token();
        // Nothing collected means no bonus. The random roll happens only on difficulty 1, where 0
        // to 49 wins.
        if (ItemManager.totalReward <= 0 || (ItemManager.DificultMode != 2 && (ItemManager.DificultMode != 1 || Rng.Range(0, 100) > 49)))
            return;
        ItemManager.totalReward++;
        Rewards.Grant(id, 1, TransactionSource.DailyChalenge, token);
    }

    /// <summary>The battle's own token ties what it spent to what it brought.</summary>
    static string Token()
    {
        GameManager battle = GameManager.Instance;
        if (!string.IsNullOrEmpty(battle.upb_dailyChallengeBT))
            return battle.upb_dailyChallengeBT;
        // Stored on the battle, so later calls return the same token and do not report the claim
        // again.
        battle.upb_dailyChallengeBT = MGUtils.NewId_FromRandomLong();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimDailyChallenge(ItemManager.typeChallenge, ItemManager.DificultMode, ItemManager.totalReward, battle.upb_dailyChallengeBT);
        return battle.upb_dailyChallengeBT;
    }

    void ShowBlock(int block, Text text, int amount)
    {
        text.Value = amount.ToString("N0", CultureInfo.InvariantCulture);
        typeReward[block].SetActive(true);
    }

    protected override void Start()
    {
        txtResult.Key = isWin ? "popup_victory" : "popup_defeat";
        GameManager.Instance.UpdateEndingGameProfile(isWin);
        UIGameplay.instance?.uiDoubleGold?.Show();
        btnHome.OnClick.Set(ClickHome);
        SoundManager.instance.PlayMusic(isWin ? GAMESTATE.MUSIC_VICTORY2 : GAMESTATE.MUSIC_DEFEAT, false);
        DailyChallenge card = DailyChallenge.Of(ItemManager.typeChallenge);
        // Difficulties count from 0, so a win on 0 stores 1. Max keeps a higher earlier result
        // when an easier one is won.
        if (isWin)
            card.Passed = Math.Max(card.Passed, ItemManager.DificultMode + 1);
    }

    public void ClickHome()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        // If UIGameplay or its uiDoubleGold is null, the pattern fails and there is no spin. The
        // level must be at least 5.
        bool maySpin = UIGameplay.instance?.uiDoubleGold is { isShowSpinEndgame: true } && IronSourceManager.IsRewardVideoAvailable() && DecodeData.Get(GAMESTATE.LEVEL) > StartOfSpins;
        if (maySpin)
            UISpinEndgame.Show(Leave);
        else
            Leave();
    }

    static void Leave() => WaitScene.LoadScene("DailyChallenge");
}
