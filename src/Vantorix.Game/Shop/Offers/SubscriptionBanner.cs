/*
 * Switches on a shared frame together with the banner that matches a subscription, and switches
 * all of them off again on Hide.
 */
namespace Vantorix.Game;

/// <summary>Shows the banner of a subscription.</summary>
public class SubscriptionBanner : SceneSingleton<SubscriptionBanner>
{
    public GameObject Frame = null!;
    public GameObject GoldenBanner = null!;
    public GameObject CrystalBanner = null!;
    public GameObject LegendaryBanner = null!;

    public void Show(SubscriptionKind subscription)
    {
        // Kinds without a case of their own get the golden banner.
        GameObject banner = subscription switch
        {
            SubscriptionKind.LegendarySubscription => LegendaryBanner,
            SubscriptionKind.CrystalSubscription => CrystalBanner,
            _ => GoldenBanner,
        };
        banner.SetActive(true);
        Frame.SetActive(true);
    }

    public void Hide()
    {
        SoundManager.PlayClick();
        // Which banner is showing is not stored, so all three are switched off.
        foreach (GameObject part in new[] { Frame, GoldenBanner, CrystalBanner, LegendaryBanner })
            part.SetActive(false);
    }
}
