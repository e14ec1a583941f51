#include "Editor/Background/SavedPresetDialogs.h"

#include "Glass/GlassLabel.h"
#include "Glass/GlassTextField.h"
#include "Shell/Texts/LocalizationStore.h"

#include <QApplication>
#include <QDialog>
#include <QDialogButtonBox>
#include <QLabel>
#include <QMessageBox>
#include <QPushButton>
#include <QVBoxLayout>

namespace duzedi {

void askForPresetName(QWidget *window, const QString &title, const QString &proposal,
                      std::function<void(const QString &)> done)
{
    auto *dialog = new QDialog(window);
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    dialog->setWindowTitle(title);
    auto *field = new GlassTextField(proposal);
    field->setMinimumWidth(220);
    field->selectAll();
    auto *buttons = new QDialogButtonBox;
    buttons->addButton(text(L10nKey::genericSave), QDialogButtonBox::AcceptRole)->setDefault(true);
    buttons->addButton(text(L10nKey::genericCancel), QDialogButtonBox::RejectRole);
    auto *column = new QVBoxLayout(dialog);
    column->setContentsMargins(20, 20, 20, 20);
    column->setSpacing(14);
    column->addWidget(glassLabel(title, 14, QFont::DemiBold));
    column->addWidget(field);
    column->addWidget(buttons);
    QObject::connect(buttons, &QDialogButtonBox::rejected, dialog, &QDialog::reject);
    QObject::connect(buttons, &QDialogButtonBox::accepted, dialog, [dialog, field, done] {
        const QString name = field->text().trimmed();
        if (name.isEmpty()) {
            QApplication::beep();
            return;
        }
        dialog->accept();
        done(name);
    });
    dialog->open();
    field->setFocus();
}

void askAboutSameName(QWidget *window, const QString &name, std::function<void(SameName)> done)
{
    auto *box = new QMessageBox(window);
    box->setAttribute(Qt::WA_DeleteOnClose);
    box->setIcon(QMessageBox::Question);
    box->setTextFormat(Qt::PlainText);
    box->setText(LocalizationStore::shared().format(L10nKey::backgroundPanelPresetReplaceQuestion, {name}));
    const QPushButton *replace =
        box->addButton(text(L10nKey::backgroundPanelPresetReplace), QMessageBox::DestructiveRole);
    QPushButton *keep = box->addButton(text(L10nKey::backgroundPanelPresetKeepBoth), QMessageBox::AcceptRole);
    box->addButton(text(L10nKey::genericCancel), QMessageBox::RejectRole);
    box->setDefaultButton(keep);
    QObject::connect(box, &QMessageBox::buttonClicked, box, [replace, keep, done](const QAbstractButton *chosen) {
        if (chosen == replace || chosen == keep)
            done(chosen == replace ? SameName::replace : SameName::keepBoth);
    });
    box->open();
}

}
