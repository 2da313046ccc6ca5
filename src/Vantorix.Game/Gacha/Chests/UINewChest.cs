namespace Vantorix.Game;

/// <summary>After a battle that brought the first chest of its kind: leads to where it can be opened.</summary>
public sealed class UINewChest : SingletonPopup<UINewChest>
{
    static readonly TypeRewardAll[] Chests = [TypeRewardAll.NORMAL_CHEST, TypeRewardAll.EPIC_CHEST, TypeRewardAll.MYTHICAL_CHEST];

    public Image imgChest = null!;
    public Text txtChest = null!;
    public Button btnOpen = null!, btnClose = null!;

    /// <summary>Nothing happens when there is no chest among the gifts.</summary>
    public static void ShowFor(RewardList gifts)
    {
        int kind = Array.FindIndex(Chests, chest => gifts.Ids.Contains((int)chest));
        if (kind < 0)
            return;
        UINewChest popup = Instance;
        popup.imgChest.Sprite = Sprite.Load(ChestRow.Pictures[kind]);
        popup.txtChest.Value = Say(ChestRow.Titles[kind]);
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_DAILYTASK_SUCCESS, isOneShot: true);
        popup.Show(null, true, null);
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnOpen.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            NewQuestManager.instace.isGoChest = true;
            Hide(static () => WaitScene.LoadScene("Home"));
        });
    }
}
