namespace Vantorix.Game;

/// <summary>The attachments of mails, translated from the server's item ids to rewards.</summary>
static class MailAttachments
{
    public static RewardType RewardOf(MailItem item) =>
        item switch
        {
            MailItem.GOLD => RewardType.GOLD,
            MailItem.CRYSTAL => RewardType.CRYSTAL,
            MailItem.CLAN_GOLD => RewardType.CLAN_GOLD,
            MailItem.SPIN_TICKET => RewardType.SPIN,
            >= MailItem.STONE_1 and <= MailItem.STONE_10 => RewardType.EVOLVE_STONE_1 + (item - MailItem.STONE_1),
            MailItem.DRONE_TICKET => RewardType.TICKET_MINISHIP,
            MailItem.NORMAL_CHEST => RewardType.NORMAL_CHEST,
            MailItem.EPIC_CHEST => RewardType.EPIC_CHEST,
            MailItem.MYTHICAL_CHEST => RewardType.MYTHICAL_CHEST,
            MailItem.MATRIX_TICKET => RewardType.TICKET_MATRIX,
            MailItem.PIECE => RewardType.PIECE,
            MailItem.VIP_POINT => RewardType.VIP_POINT,
            MailItem.HEXTECH_CHEST => RewardType.HEXTECH_CHEST,
            MailItem.HEXTECH_KEY => RewardType.HEXTECH_KEY,
            MailItem.EVENT_COIN => RewardType.COIN_EVENT,
            MailItem.SKIN_SHIP141_PIECE => RewardType.SKIN_SHIP_141,
            MailItem.OVERLOAD_ORB => RewardType.OVERLOAD_BALL,
            _ => RewardType.NONE,
        };

    public static IEnumerable<Prize> PrizesIn(MailMessage mail) =>
        mail
            .Items.Zip(
                mail.ItemAmounts,
                static (item, amount) =>
                    item == MailItem.SKIN_SHIP141_PIECE
                        ? EventPrizeBoard.PrizeOfPoints(amount)
                        : new Prize(RewardOf(item), amount)
            )
            .Where(static prize => prize.Id != RewardType.NONE);

    /// <summary>
    /// Grants the attachments that the server has released. Clan gold is only displayed, since the server keeps that
    /// account itself.
    /// </summary>
    public static RewardList Grant(string mailId, OpenMailResponse response)
    {
        RewardList rewards = new();
        if (response.Items.Length > 0 && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMailReward(mailId, rewards.BindingToken);
        foreach ((MailItem item, int amount) in response.Items.Zip(response.ItemAmounts))
        {
            switch (item)
            {
                case MailItem.CLAN_GOLD:
                    rewards.AddGranted(RewardType.CLAN_GOLD, amount);
                    break;
                case MailItem.REMOVE_ADS:
                    ProtectedData.Set(SaveKeys.AdRemovalBought, 1);
                    break;
                case MailItem.SKIN_SHIP141_PIECE:
                    EventPrizeBoard.AddPoints(amount, rewards);
                    break;
                default:
                    rewards.Grant(RewardOf(item), amount, TransactionSource.Inbox);
                    break;
            }
        }
        return rewards;
    }
}
