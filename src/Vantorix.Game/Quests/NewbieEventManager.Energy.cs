namespace Vantorix.Game;

// Milestones of the energy that was spent while that event runs.
public static partial class NewbieEventManager
{
    static string TotalEnergyKey => GAMESTATE.CONSUME_ENERGY_TOTAL_ENERGY + GAMESTATE.NameOf(MiniEvent.CONSUME_ENERGY);

    public static int TotalSpendEnergy => DecodeData.Get(TotalEnergyKey);

    public static void CompleteConsumeEnergyQuest(int value) => DecodeData.Set(TotalEnergyKey, TotalSpendEnergy.AddSaturated(value));
}
