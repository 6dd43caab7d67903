using NV.Settings;

/// <summary>Leaves the activity for the product's reward scene.</summary>
public class GoToRewardScene : OneShotAction
{
    protected override void Act()
    {
        NavBarManager.Instance.Live?.CloseDevMenu();
        GlobalEventManager.Instance.Live?.ChangeActivity(ProductSetting.Instance.RewardScreenName, 0, 0, Language.None, null);
    }
}
