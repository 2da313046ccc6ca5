/*
 * Checks that the ships and wings on the home screen follow changes to the save that are made
 * while a popup covers it. Each test loads Home, changes ownership or equipment behind a
 * ConfirmPopup, closes all popups and then inspects the scene objects.
 */
namespace Vantorix.Tests;

public class HomeFleetTests : HomeTest
{
    [Fact]
    public void Best_ship_hovers_on_the_home_screen_and_all_others_join_the_fleet_around_the_dock()
    {
        BeginAt(12);
        static void Own(int ship) => ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
        Own(4);
        Scenes.Load("Home");
        Run(0.1f);
        static string Fleet() =>
            string.Join(
                ' ',
                GameObject.FindFirst<HomeFleet>()!.Transform.Children.Select(static ship => ship.GameObject.Name)
            );
        string before = Fleet();
        foreach (int ship in new[] { 5, 7, 6 })
        {
            ConfirmPopup.Instance.Show("");
            Run(1);
            Own(ship);
            PopupManager.Instance.HideAllPopups();
            // The ships must never overlap, not even for one frame.
            for (int frame = 0; frame < 60; frame++)
            {
                World.RunFrame();
                Assert.Distinct(
                    GameObject.FindFirst<HomeFleet>()!.Transform.Children.Select(static ship => ship.LocalPosition)
                );
            }
        }
        // Ship 4 is the best at first. Ship 5 pushes it into the fleet and ship 7 pushes out ship
        // 5, but ship 6 is weaker than 7 and joins directly, hence this order.
        Assert.Equal(before + " Ship4 Ship5 Ship6", Fleet());
        Assert.Single(GameObject.FindFirst<HomeShip>()!.Transform.Children);
    }

    [Theory]
    [InlineData(1, "")]
    [InlineData(5, "wings/wing-05")]
    public void Wings_won_in_a_popup_appear_on_the_ship_of_the_home_screen(int wings, string seen)
    {
        BeginAt(12);
        Scenes.Load("Home");
        Run(0.1f);
        ConfirmPopup.Instance.Show("");
        Run(1);
        EquippedLooks.SetWing(wings);
        PopupManager.Instance.HideAllPopups();
        Run(1);
        // Wing 1 expects no Wings child at all, which gives the empty text.
        Assert.Equal(
            seen,
            GameObject.FindFirst<HomeShip>()!.Transform.Find("Wings")?.GameObject.Get<SpriteRenderer>()!.Sprite!.Name
                ?? ""
        );
    }
}
