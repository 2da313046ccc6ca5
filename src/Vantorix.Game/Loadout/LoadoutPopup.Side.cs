/*
 * Turns the loadout into the entry screen of a side battle, with its own title, fee, energy and
 * booster rules. Show stores the battle before the popup opens. While sideBattle is set,
 * RequiredEnergy, ClickStart and SaveBoosterSelection follow it instead of the campaign.
 */
using System.Globalization;

namespace Vantorix.Game;

// Battles outside the campaign: planets, missions, hell.
public partial class LoadoutPopup
{
    public SideBattleView SideView = null!;

    /// <summary>The text above the boosters.</summary>
    public GameObject BoosterCaption = null!;

    /// <summary>The boosters in the lower half.</summary>
    public GameObject BoosterArea = null!;

    public PrizeTag EntranceFeeTag = null!;

    SideBattle? sideBattle;

    internal void Show(SideBattle battle)
    {
        sideBattle = battle;
        ShowOnTop();
    }

    void SetUpSideBattle(SideBattle battle)
    {
        CampaignContent.SetActive(false);
        StartingShipButton.GameObject.SetActive(false);
        BoosterCaption.SetActive(battle.AllowsBoosters);
        BoosterArea.SetActive(battle.AllowsBoosters);
        // Without a key nothing is restored, just as SaveBoosterSelection then saves nothing.
        if (battle.AllowsBoosters && battle.SelectionKey is { } key)
            LoadoutBoosters.RestoreSelection(key, battle.AllowsBooster);
        if (battle.AllowsStartingShip)
            LoadoutBoosters.RestoreStartingShip();
        TitleText.Value = battle.Title;
        EntranceFeeTag.Show(battle.EntranceFee);
        SideView.Show(battle, () => EnergyText.Value = battle.Energy.ToString(CultureInfo.InvariantCulture));
    }

    void PlaySideBattle(SideBattle battle) =>
        battle.Enter(() =>
        {
            // Enter may call back once the popup is closing or gone. PayAndStartBattle checks this
            // too, but only after SetUpBattle has run.
            if (isLeaving || !this.Exists())
                return;
            battle.SetUpBattle();
            PayAndStartBattle(battle.Mode, battle.Energy);
        });
}
