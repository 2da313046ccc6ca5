/*
 * Runs the loadout for a SideBattle, which supplies the title, fee, booster rules, energy and
 * mode. Show stores the battle before Start reads it, and a stored battle takes precedence over a
 * challenge or the campaign. ClickStart leads to PlaySide, which passes the actual start to the
 * battle's Enter as a callback.
 */
using System.Globalization;

namespace Vantorix.Game;

// Battles outside the campaign: planets, missions, hell.
public partial class UILoadout
{
    public SideBattleView sideView = null!;

    /// <summary>The boosters in the lower half, and the text above them.</summary>
    public GameObject boosterCaption = null!;
    public GameObject boosterButtons = null!;

    public PrizeTag fee = null!;

    SideBattle? side;

    internal void Show(SideBattle battle)
    {
        side = battle;
        ShowOnTop();
    }

    void SetUpSideBattle(SideBattle battle)
    {
        botContentCampaign.SetActive(false);
        btnSpaceship.GameObject.SetActive(false);
        boosterCaption.SetActive(battle.AllowsBoosters);
        boosterButtons.SetActive(battle.AllowsBoosters);
        // RecordBoosters saves under the same key and with the same filter.
        if (battle is { AllowsBoosters: true, SelectionKey: { } kind })
            LoadoutBoosters.RestoreSelection(kind, battle.Allows);
        if (battle.AllowsStartingShip)
            LoadoutBoosters.RestoreShip();
        txtLevelCampaign.Value = battle.Title;
        fee.Show(battle.Fee);
        sideView.Show(battle, () => txtEnergy.Value = battle.Energy.ToString(CultureInfo.InvariantCulture));
    }

    void PlaySide(SideBattle battle) =>
        battle.Enter(() =>
        {
            // Checked before SetUpBattle, because StartBattle would refuse only after the set-up
            // had been done.
            if (isClickPlay || !this.IsAlive())
                return;
            battle.SetUpBattle();
            StartBattle(battle.Mode, battle.Energy);
        });
}
