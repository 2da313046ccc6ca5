/*
 * Connects a SideBattle to the loadout popup. The properties forward the popup's questions to
 * Battle, so Battle must be assigned before one of them is read or SetUp runs. SetUp restores the
 * saved selection and then fills the title, the fee and the view. Play hands control to the
 * battle's Enter, and the battle is set up and paid for only when that calls back.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The loadout for a <see cref="SideBattle"/>, which is a battle outside the campaign: on a planet, for example, or
/// against a boss of the clan.
/// </summary>
public sealed class SideLoadout : BattleLoadout
{
    public SideBattleView View = null!;
    public PrizeTag EntranceFeeTag = null!;

    internal SideBattle Battle = null!;

    public override int Energy => Battle.Energy;
    public override bool HasEntranceFee => Battle.EntranceFee != null;
    public override string ExitScene => Battle.Mode.ExitScene;
    public override bool AllowsStartingShip => Battle.AllowsStartingShip;
    public override bool AllowsBoosters => Battle.AllowsBoosters;
    public override bool HasWeeklyHunt => WeeklyHunt.CanDropIn(Battle.Mode);

    internal override bool AllowsBooster(LoadoutBooster booster) => Battle.AllowsBooster(booster);

    public override Action<LoadoutPopup> ShowAgain
    {
        get
        {
            // This component will be gone when the loadout is shown again.
            SideBattle lastBattle = Battle;
            return popup => popup.Show(lastBattle);
        }
    }

    public override void SetUp()
    {
        Popup.Campaign.GameObject.SetActive(false);
        if (Battle.AllowsBoosters && Battle.SelectionKey is { } key)
            LoadoutBoosters.RestoreSelection(key, Battle.AllowsBooster);
        if (Battle.AllowsStartingShip)
            LoadoutBoosters.RestoreStartingShip();
        Popup.TitleText.Value = Battle.Title;
        EntranceFeeTag.Show(Battle.EntranceFee);
        // The view runs this while it is being shown and after each change of ships or difficulty,
        // so the text follows a cost that depends on them.
        View.Show(Battle, () => Popup.EnergyText.Value = Energy.ToString(CultureInfo.InvariantCulture));
    }

    public override void Play() =>
        Battle.Enter(() =>
        {
            // Enter may call back late, after the player has left or the popup is gone. Nothing
            // may be paid then.
            if (Popup.IsLeaving || !Popup.Exists())
                return;
            Battle.SetUpBattle();
            Popup.PayAndStartBattle(Battle.Mode, Energy);
        });

    public override void SaveBoosterSelection()
    {
        if (Battle.SelectionKey is { } key)
            LoadoutBoosters.SaveSelection(key, Battle.AllowsBooster);
    }
}
