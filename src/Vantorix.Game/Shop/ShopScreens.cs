namespace Vantorix.Game;

// The shop's screens, as other features open them.

[Unbuilt("the thanks for a first purchase")]
public partial class UIWelcomePaid : Component
{
    public static void Show(bool getVip, bool getSkin, int getCrystals, bool showAtChooseLevel)
    {
        if (showAtChooseLevel)
            UICustomItem.Instance.Show(false);
    }
}
