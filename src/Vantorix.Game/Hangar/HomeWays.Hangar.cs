namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Hangar = new("home_hangar", "icons/hangar", HomePlace.Bottom, 10)
    {
        Introduced = 2,
        Scene = "Upgrade",
        Open = static () => ItemManager.clickUpgradeHome = Math.Max(1, ItemManager.clickUpgradeHome),
        HasNews = static () => CheckNotiUpgrade.FindNews() || (Level >= 45 && HextechWorkshop.HasNews),
    };

    public static readonly HomeWay Talents = new("home_talents", "icons/talent", HomePlace.Bottom, 40)
    {
        Level = 9,
        Scene = "Card",
        HasNews = static () => TalentManager.HasNews || TechManager.HasNews,
        Open = static () => ItemManager.cardRecommend = Rng.Range(0, 10),
    };
}
