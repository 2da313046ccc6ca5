namespace Vantorix.Game;

/// <summary>What the mode and its tabs are about. The first look at the map and at the ship is rewarded.</summary>
public sealed class UIUniverseXHelp : Component, IBackStep
{
    const int Gift = 30;

    static readonly string[] Texts = ["unix_help_map", "unix_help_ship", "unix_help_talents"];

    public Text words = null!;

    int IBackStep.BackOrder => 20;

    bool IBackStep.GoBack()
    {
        bool isOpen = GameObject.Active;
        Hide();
        return isOpen;
    }

    public void Show(int tab)
    {
        words.Key = Texts[tab];
        GameObject.SetActive(true);
        bool isSeen = tab switch
        {
            UIUniverseX.Map => UniverseXManager.GetNotiMapHelp,
            UIUniverseX.Upgrade => UniverseXManager.GetNotiWeaponHelp,
            _ => true,
        };
        if (isSeen)
            return;
        if (tab == UIUniverseX.Map)
            UniverseXManager.GetNotiMapHelp = true;
        else
            UniverseXManager.GetNotiWeaponHelp = true;
        TransactionSource source = tab == UIUniverseX.Map ? TransactionSource.UniX_Map : TransactionSource.UniX_Upgrade;
        UIRewardAll.instance.Show(new RewardList().Grant(TypeRewardAll.X_COIN, Gift, source));
    }

    public void Hide() => GameObject.SetActive(false);
}
