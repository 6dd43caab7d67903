namespace NV.Input;

/// <summary>How templates show what a copy stands for.</summary>
static class ChoiceLook
{
    extension(SceneObject copy)
    {
        /// <summary>Shows its text and its picture, or hides their places, and calls it by what it shows.</summary>
        /// <param name="pictureName">Of the child that shows the picture.</param>
        public void ShowAnswer(string? text, Picture? picture, string pictureName, string prefix)
        {
            var label = copy.GetBelow<SmartText>(withInactive: true);
            label?.Object.IsActive = !string.IsNullOrEmpty(text);
            if (!string.IsNullOrEmpty(text))
            {
                label!.SetText(text, true);
                copy.Name = prefix + text;
                copy.GetBelow<ScreenReaderElement>(withInactive: true)?.Text = text;
            }
            var place = copy.Child(pictureName);
            place?.IsActive = picture.Live != null;
            if (picture.Live is not { } shown) return;
            place!.Get<Sprite>()!.Picture = shown;
            copy.Name = prefix + shown.Name;
        }

        /// <summary>Lets the copy say this, and nothing else, when it is touched.</summary>
        public void SayOnly(AudioClip? clip) =>
            copy.GetBelow<InteractiveAudio>(withInactive: true)?.AudioClips = clip == null ? [] : [clip];
    }
}
