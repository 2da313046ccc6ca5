namespace Vantorix.Game;

/// <summary>The attachments of mails, translated from the server's item ids to rewards.</summary>
static class MailAttachments
{
    public static TypeRewardAll IdOf(InboxItem item) =>
        item switch
        {
            InboxItem.GOLD => TypeRewardAll.GOLD,
            InboxItem.CRYSTAL => TypeRewardAll.CRYSTAL,
            InboxItem.CLAN_GOLD => TypeRewardAll.CLAN_GOLD,
            InboxItem.SPIN_TICKET => TypeRewardAll.SPIN,
            >= InboxItem.STONE_1 and <= InboxItem.STONE_10 => TypeRewardAll.EVOLVE_STONE_1 + (item - InboxItem.STONE_1),
            InboxItem.DRONE_TICKET => TypeRewardAll.TICKET_MINISHIP,
            InboxItem.NORMAL_CHEST => TypeRewardAll.NORMAL_CHEST,
            InboxItem.EPIC_CHEST => TypeRewardAll.EPIC_CHEST,
            InboxItem.MYTHICAL_CHEST => TypeRewardAll.MYTHICAL_CHEST,
            InboxItem.MATRIX_TICKET => TypeRewardAll.TICKET_MATRIX,
            InboxItem.PIECE => TypeRewardAll.PIECE,
            InboxItem.VIP_POINT => TypeRewardAll.VIP_POINT,
            InboxItem.HEXTECH_CHEST => TypeRewardAll.HEXTECH_CHEST,
            InboxItem.HEXTECH_KEY => TypeRewardAll.HEXTECH_KEY,
            InboxItem.EVENT_COIN => TypeRewardAll.COIN_EVENT,
            InboxItem.SKIN_SHIP141_PIECE => TypeRewardAll.SKIN_SHIP_141,
            InboxItem.OVERLOAD_ORB => TypeRewardAll.OVERLOAD_BALL,
            _ => TypeRewardAll.NONE,
        };

    public static IEnumerable<Prize> In(Inbox mail) =>
        mail
            .itemsType.Zip(
                mail.itemsAmount,
                static (item, amount) =>
                    item == InboxItem.SKIN_SHIP141_PIECE
                        ? EventMatrix.PrizeOfPoints(amount)
                        : new Prize(IdOf(item), amount)
            )
            .Where(static prize => prize.Id != TypeRewardAll.NONE);

    /// <summary>
    /// Grants the attachments that the server has released. Clan gold is only displayed, since the server keeps that
    /// account itself.
    /// </summary>
    public static RewardList Grant(string mailId, ReadInboxResponse response)
    {
        RewardList rewards = new();
        if (response.itemsType.Length > 0 && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimAwardFromMail(mailId, rewards.BindingToken);
        foreach ((InboxItem item, int amount) in response.itemsType.Zip(response.itemsAmount))
        {
            switch (item)
            {
                case InboxItem.CLAN_GOLD:
                    rewards.Show(TypeRewardAll.CLAN_GOLD, amount);
                    break;
                case InboxItem.REMOVE_ADS:
                    DecodeData.Set(SaveKeys.SKIP_ADS_BOUGHT, 1);
                    break;
                case InboxItem.SKIN_SHIP141_PIECE:
                    EventMatrix.AddPoints(amount, rewards);
                    break;
                default:
                    rewards.Grant(IdOf(item), amount, TransactionSource.Inbox);
                    break;
            }
        }
        return rewards;
    }
}
