namespace Vantorix.Game;

/// <summary>Explains a thing, over whatever is open. A tap anywhere closes it.</summary>
public sealed class UIItemInfo : Component, IBackStep
{
    static UIItemInfo? live;

    public static UIItemInfo? instance => live.IsAlive() ? live : null;

    public Image imgItem = null!, partOf = null!;
    public Text txtName = null!, txtType = null!, txtDetail = null!;
    public Transform panel = null!;

    public static void Show(TypeRewardAll id)
    {
        if (id == TypeRewardAll.NONE)
            return;
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        instance?.GameObject.Destroy();
        live = Templates.Create("UI/ItemInfo").Get<UIItemInfo>()!;
        live.Fill(id);
    }

    void Fill(TypeRewardAll id)
    {
        ItemInfo info = ItemInfo.Of(id);
        bool isPart = HextechManager.GetShipPartIndex(id, TypeHextechShip.GOLDEN, out int ship, out _);
        imgItem.Sprite = Rewards.Icon(id);
        imgItem.Color = isPart ? Color.Hex("#6B5AA8") : Color.White;
        partOf.GameObject.SetActive(isPart);
        if (isPart)
            partOf.Sprite = Rewards.Icon(TypeRewardAll.GOLDEN_SHIP1 + ship);
        (txtName.Value, txtType.Value, txtDetail.Value) = (info.Name, info.Kind, info.About);
        panel.LocalScale = new Vector2(0.7f);
        panel.TweenScale(1, 0.25f).Ease(Ease.OutBack).Unscaled();
    }

    int IBackStep.BackOrder => int.MaxValue - 1;

    bool IBackStep.GoBack()
    {
        ClickClose();
        return true;
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        GameObject.Destroy();
    }
}
