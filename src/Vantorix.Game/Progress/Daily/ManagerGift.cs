namespace Vantorix.Game;

/// <summary>
/// The gift scene. It only shows the last award and grants nothing, so it can be opened any number of times.
/// </summary>
public class ManagerGift : Component
{
    public Text txtTitle = null!;
    public List<ItemRewardAll> cards = [];

    protected override void Start()
    {
        txtTitle.Value = Text.Escape(HandleAward.Tit);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimGiftCode("TitReward", MGUtils.NewId_FromRandomLong());
        cards.ForEach(static card => card.Clear());
        IEnumerable<(TypeRewardAll Id, int Amount)> shown = HandleAward.ID_Set1.Select(static entry =>
            ((TypeRewardAll)entry.id, entry.data)
        );
        if (HandleAward.ID_Set3 > 0)
            shown = shown.Prepend(
                (UIRewardAll.GetTypeShipSkin(HandleAward.ID_Set3 / 10 + 1, HandleAward.ID_Set3 % 10), 0)
            );
        foreach (((TypeRewardAll id, int amount), ItemRewardAll card) in shown.Zip(cards))
            card.Show(id, amount, Localize("txt_unlocked_ship"));
    }

    public void ClickHome() => WaitScene.LoadScene("Home");
}
