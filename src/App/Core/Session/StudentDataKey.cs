namespace NV.Common;

/// <summary>The names of the records that the cloud keeps for each student.</summary>
public enum StudentDataKey
{
    MonkeyCustomization, StudentData, RewardTimeUsedInLastScene, TutorialData, PurchasedHats, NibbitCoasterTrack, NibbitCoasterCharacter,
    AvatarData, AvatarGallery, AvatarPurchases, NibbitCannonData, MouseTutorial, MonkeyBusiness, SessionSettings,
}
